/*
 * Thanks the user after a ride has been rated, and offers a button that leads back to the start
 * page through the host.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ConfigService } from '../core/config.service';

@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="评价成功" />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/success.svg" alt="" />
        <h2>感谢您宝贵的意见，祝您生活愉快！</h2>
      </div>
      <div class="cf-ways"><button type="button" class="cf-button" (click)="toIndex()">返回首页</button></div>
    </ion-content>
  `,
})
export class AppraiseSuccessPage {
  private readonly host = inject(ConfigService);

  protected toIndex(): void {
    // The click handler has nothing to do afterwards, so the promise isn't awaited.
    void this.host.goHome();
  }
}
