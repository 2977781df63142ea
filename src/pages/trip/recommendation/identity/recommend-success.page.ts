import { Component, inject } from '@angular/core';
import { Navigation, type PageHooks } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { RECOMMENDATION_NAME } from '@models/recommendation/recommendation.enums';
import { tabIndexPage } from '@pages/home/pages';
import { TitleBarComponent } from '@ui/title-bar.component';

/** Tells the user that a recommended travel plan is being booked. */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header [heading]="name" ownBack backText="关闭" (back)="goBack()" />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/success.svg" alt="" />
        <h2 data-news>组合订单提交成功</h2>
        <p>预订成功后会向您发送短信通知，</p>
        <p>后续退改您可以在“我的订单”中操作。</p>
      </div>
      <div class="cf-ways">
        <button type="button" class="cf-button" (click)="goBack()">返回首页</button>
      </div>
    </ion-content>
  `,
})
export class RecommendSuccessPage implements PageHooks {
  private readonly navigation = inject(Navigation);
  protected readonly name = RECOMMENDATION_NAME;

  /** The user always goes back to the home page. On the page below, they could order the same bookings again. */
  pageCanLeave(): boolean {
    this.goBack();
    return false;
  }

  protected goBack(): void {
    void this.navigation.rootStack.setRoot(tabIndexPage, { tabIndex: 0 });
  }
}
