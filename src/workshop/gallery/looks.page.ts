import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';

/** The CSS classes from which pages are built. */
@Component({
  imports: [IonContent, TitleBarComponent],
  templateUrl: './looks.page.html',
  styleUrl: './looks.page.scss',
})
export class LooksPage {}
