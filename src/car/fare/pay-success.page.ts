/*
 * Confirms a successful payment and offers two ways on. The home button leaves through the host
 * service, while the review button pushes the appraisal page onto the app's own page stack,
 * passing along the order id that this page was opened with.
 */
import { Component, inject } from '@angular/core';
import { PageStack, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ConfigService } from '../core/config.service';
import { paySuccessPage, publishAppraisePage } from '../pages';

@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="支付成功" />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/success.svg" alt="" />
        <h2>支付成功</h2>
      </div>
      <div class="cf-ways">
        <button type="button" class="cf-button secondary" (click)="toIndex()">返回首页</button>
        <button type="button" class="cf-button" (click)="toAppraise()">评价本次服务</button>
      </div>
    </ion-content>
  `,
  styles: '.cf-button { padding-inline: var(--cf-gap-xs) }',
})
export class PaySuccessPage {
  /**
   * Read once during construction, so the later tap on the review button uses the same order that
   * the page was opened for.
   */
  private readonly orderId = pageParams(paySuccessPage).orderId;
  private readonly stack = inject(PageStack);
  private readonly host = inject(ConfigService);

  protected toIndex(): void {
    void this.host.goHome();
  }

  protected toAppraise(): void {
    void this.stack.push(publishAppraisePage, { orderId: this.orderId });
  }
}
