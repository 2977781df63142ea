/*
 * Confirms an exchange and asks where to go next. The page doesn't navigate itself: it closes its
 * modal with the choice, and the opener acts on it. The back button closes it without a choice.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { exchangeSuccessPage } from '../pages';

/** After this page closes, the page that opened it shows the tab 我的. */
@Component({
  selector: 'exchange-success',
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header [heading]="name" ownBack backText="关闭" (back)="dismiss()" />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/success.svg" alt="" />
        <h2>兑换成功</h2>
        <p>已存放在"我的卡包"中，<br />您可以查看"我的卡包"或"返回商城"</p>
      </div>
      <div class="cf-ways">
        <button type="button" class="cf-button secondary" (click)="toMall()">返回商城</button>
        <button type="button" class="cf-button" (click)="toCard()">我的卡包</button>
      </div>
    </ion-content>
  `,
})
export class ExchangeSuccessPage {
  /**
   * `MallGoodDetailPage` spreads this result into the parameters of the tab page, so the property
   * names are part of the contract between the pages.
   */
  private readonly modal = inject<ModalRef<{ toCard: 1 } | { toMall: 1 }>>(ModalRef);
  protected readonly name = pageParams(exchangeSuccessPage).cardName;

  /**
   * The opener then gets no data and still goes to the tab page, just without an extra parameter.
   */
  dismiss(): void {
    void this.modal.close();
  }

  toMall(): void {
    void this.modal.close({ toMall: 1 });
  }

  toCard(): void {
    void this.modal.close({ toCard: 1 });
  }
}
