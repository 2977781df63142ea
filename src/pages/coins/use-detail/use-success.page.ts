/*
 * Confirms that a voucher was submitted and offers two ways on. The card's name and the user's
 * remark arrive as parameters, and the remark is displayed as the phone number that will get the
 * text message. One way closes the modal and returns to the page beneath; the other replaces the
 * root page.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, Navigation, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { tabIndexPage } from '@pages/home/pages';
import { MobileNumPipe } from '@ui/pipes/names.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { useSuccessPage } from '../pages';

/** Opens above the list of vouchers, so the button 我的卡包 only closes this page. */
@Component({
  selector: 'use-success',
  imports: [IonContent, MobileNumPipe, TitleBarComponent],
  template: `
    <ion-header [heading]="params.cardName" ownBack backText="关闭" (back)="dismiss()" />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/success.svg" alt="" />
        <h2>提交成功</h2>
        <p>
          您的{{ params.cardName }}提交成功，该服务开通后会向您的手机号{{ params.remark | mobileNum }}发送短信通知。
        </p>
      </div>
      <div class="cf-ways">
        <button type="button" class="cf-button secondary" (click)="toShop()">去商城逛逛</button>
        <button type="button" class="cf-button" (click)="dismiss()">我的卡包</button>
      </div>
    </ion-content>
  `,
})
export class UseSuccessPage {
  private readonly modal = inject(ModalRef);
  private readonly navigation = inject(Navigation);
  protected readonly params = pageParams(useSuccessPage);

  dismiss(): void {
    // Serves both the title bar and the button 我的卡包. It passes no result.
    void this.modal.close();
  }

  /** `setRoot` also closes the mall if it is open in a modal. */
  toShop(): void {
    // Works on the root stack instead of this modal, because the target is the app's tab page and
    // not a page beneath this one.
    void this.navigation.rootStack.setRoot(tabIndexPage, { tabIndex: 2, toMall: 1 });
  }
}
