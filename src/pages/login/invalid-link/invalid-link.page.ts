import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';

/** This page has no back button, because the page before needs a valid invitation link. */
@Component({
  selector: 'invalid-link-page',
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="澄帆商旅" noBack />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/failure.svg" alt="" />
        <h2>邀请链接已失效！</h2>
        <p>请联系管理员重新获取链接</p>
      </div>
    </ion-content>
  `,
})
export class InvalidLinkPage {}
