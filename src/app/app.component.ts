import { Component } from '@angular/core';
import { IonApp } from '@ionic/angular';

/** The one top-level component: it holds the frame that all pages live in. */
@Component({
  selector: 'app-root',
  imports: [IonApp],
  template: '<ion-app></ion-app>',
})
export class AppComponent {}
