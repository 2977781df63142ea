/*
 * Shows three ways to reach customer service: the WeChat account, a QQ group and the phone. The
 * group and phone numbers come from the app's settings, and the page takes no parameters, so its
 * text doesn't depend on the voucher.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { settings } from '@settings';
import { TitleBarComponent } from '@ui/title-bar.component';

/** Shows how to contact customer service about a voucher. */
@Component({
  selector: 'use-explain',
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="客服" />
    <ion-content>
      <section class="cf-card padded">
        <h2>1、通过微信公众号直接联系客服</h2>
        <p>您可以关注澄帆商旅的微信公众号，直接发消息给客服，<br />客服接收消息后会第一时间与您联系。</p>
      </section>
      <section class="cf-card padded">
        <h2>2、搜索群号加入客服群</h2>
        <p>您可以打开QQ，搜索群号：{{ settings.customerServiceGroup }}</p>
      </section>
      <section class="cf-card padded">
        <h2>3、人工客服</h2>
        <p>客服电话：{{ settings.customerServicePhone }}（工作日9点～18点）</p>
      </section>
    </ion-content>
  `,
  styleUrl: '../answers.scss',
})
export class UseExplainPage {
  /**
   * A template can read members of its class but not the module's imports, so the imported
   * settings need a field.
   */
  protected readonly settings = settings;
}
