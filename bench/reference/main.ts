import { Component, provideZoneChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { IonApp } from '@ionic/angular/ion-app';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { initialize } from '@ionic/core/components';

/** An empty page of Ionic, for comparison with the app. The address "#measure" also runs `measure()`. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-app>
      <ion-header>
        <ion-toolbar><ion-title>空白页</ion-title></ion-toolbar>
      </ion-header>
      <ion-content>
        <pre aria-label="结果">{{ result }}</pre>
      </ion-content>
    </ion-app>
  `,
})
class ReferenceComponent {
  protected result = '';

  constructor() {
    if (location.hash === '#measure') {
      void import('./measurements').then(async ({ measure }) => (this.result = JSON.stringify(await measure())));
    }
  }
}

document.documentElement.classList.add('ion-ce');
initialize({ mode: 'ios' });
void bootstrapApplication(ReferenceComponent, { providers: [provideZoneChangeDetection()] });
