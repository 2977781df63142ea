// Nothing in the app uses this yet.
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ServiceContactComponent } from './service-contact.component';

/**
 * The heading and paragraph are projected into `service-contact`, which places them above the QR
 * image, so the text can refer to the code that follows it.
 */
@Component({
  imports: [IonContent, ServiceContactComponent, TitleBarComponent],
  template: `
    <ion-header heading="客户服务" />
    <ion-content>
      <service-contact code="assets/images/dingdingQR.png">
        <h2>钉钉用户交流群</h2>
        <p class="cf-soft">长按二维码进行识别，加入钉钉用户交流群，客服实时在线解答使用问题。</p>
      </service-contact>
    </ion-content>
  `,
})
export class DingServerPage {}
