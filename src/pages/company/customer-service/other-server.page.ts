/*
 * Tells users how to reach customer service by WeChat or QQ. The texts are projected into
 * `ServiceContactComponent`, which adds the QR code and the phone number below them.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { settings } from '@settings';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ServiceContactComponent } from './service-contact.component';

@Component({
  imports: [IonContent, ServiceContactComponent, TitleBarComponent],
  template: `
    <ion-header heading="客户服务" />
    <ion-content>
      <service-contact code="assets/images/qqQR.png">
        <h2>1、通过微信公众号直接联系客服</h2>
        <p class="cf-soft">您可以关注澄帆商旅的微信公众号，直接发消息给客服，客服看到消息后会第一时间与您联系。</p>
        <h2>2、搜索群号或扫二维码加入客服群</h2>
        <p class="cf-soft">您可以打开QQ，搜索群号：{{ group }}</p>
        <p class="cf-soft">您也可以通过QQ扫描以下二维码加入QQ群咨询客服。</p>
      </service-contact>
    </ion-content>
  `,
  styles: `
    p + h2 {
      margin-top: var(--cf-gap);
    }
  `,
})
export class OtherServerPage {
  /**
   * Shown as text for users who search for the group instead of scanning the code.
   */
  protected readonly group = settings.customerServiceGroup;
}
