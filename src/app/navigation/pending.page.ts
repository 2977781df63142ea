import { Component } from '@angular/core';
import { IonButtons, IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import { BackButton } from './back-button';

/** Stands in for a page that is not built yet. */
@Component({
  imports: [BackButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><back-button /></ion-buttons>
        <ion-title>澄帆商旅</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <p>功能暂未开放</p>
    </ion-content>
  `,
})
export class PendingPage {}
