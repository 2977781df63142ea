import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';

/** The classes that pages are composed of, side by side. */
@Component({
  imports: [IonContent, TitleBarComponent],
  templateUrl: './looks.page.html',
  styleUrl: './looks.page.scss',
})
export class LooksPage {}
