/*
 * Shows how a payment ended, as told by the page's parameters, and offers three ways on: the host
 * app's home page, the order's details, or back to the page below.
 */
import { Component, inject } from '@angular/core';
import { PageStack, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { payResultPage } from '../pages';
import { PayConfigService } from '../pay-config.service';

/** The payment page stays open below this page, so 重新支付 returns to it. */
@Component({
  selector: 'pay-result',
  imports: [IonContent, TitleBarComponent],
  templateUrl: './pay-result.page.html',
})
export class PayResultPage {
  private readonly params = pageParams(payResultPage);
  private readonly stack = inject(PageStack);
  private readonly host = inject(PayConfigService);

  /**
   * Any status but 'success' counts as a failure, and so do missing parameters.
   */
  protected readonly isSuccess = this.params?.status === 'success';

  protected goHome(): void {
    void this.host.goHome();
  }

  protected orderList(): void {
    // Without parameters, the host app is still called, but with empty strings.
    const { orderType = '', orderNo = '' } = this.params ?? {};
    void this.host.goOrderDetail({ orderType, orderNo });
  }

  protected payAgain(): void {
    void this.stack.pop();
  }
}
