/*
 * Tells the user that the trip got no budget and lists three fixed possible reasons, whatever the
 * actual cause was. The page asks the server nothing. Its one parameter in use switches the
 * headings between a failed modification and a failed new application, and both the back button
 * and the footer button end in `dismiss`.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { TitleBarComponent } from '@ui/title-bar.component';
import { noBudgetPage } from '../pages';

/** Shown if the server finds no budget for a trip. */
@Component({
  imports: [IonContent, IonFooter, TitleBarComponent],
  template: `
    <ion-header [heading]="isModifiedTripPlan ? '修改失败' : '我要出差'" ownBack backText="关闭" (back)="dismiss()" />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/failure.svg" alt="" />
        <h2>{{ isModifiedTripPlan ? '修改失败' : '提交失败' }}</h2>
        <p>您的行程无法生成预算原因如下：</p>
      </div>
      <section class="cf-card padded cf-soft">
        <p>1、出发地与目的地暂无飞机／火车线路请修改出发地或目的地</p>
        <p>2、当日该行程票据已售完请修改出行时间</p>
        <p>3、企业指定的供应商数据传输失败请稍后重新提交</p>
      </section>
    </ion-content>
    <ion-footer class="cf-actions">
      <button type="button" class="cf-button" (click)="dismiss()">返回修改</button>
    </ion-footer>
  `,
  styles: `
    .cf-state {
      padding-block: 6vh var(--cf-gap-xs);
    }
    p + p {
      margin-top: var(--cf-gap-s);
    }
  `,
})
export class NoBudgetPage {
  /**
   * If the opener leaves this out, it is undefined and the page shows the texts for a new trip.
   */
  protected readonly isModifiedTripPlan = pageParams(noBudgetPage).isModifiedTripPlan;
  private readonly modal = inject(ModalRef);

  /**
   * Closes without a result, so the opener learns only that the page is gone.
   */
  protected dismiss(): void {
    void this.modal.close();
  }
}
