import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';

/** Stands in for a page that is not built yet. */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="澄帆商旅" />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/pending.svg" alt="" />
        <p>功能暂未开放</p>
      </div>
    </ion-content>
  `,
})
export class PendingPage {}
