import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type SubmittedResult, approveSuccessPage } from '../pages';

const submitted = {
  title: '我要出差',
  heading: '提交成功',
  message: '审批后会给您发送消息提醒',
  /** Shown if the company approves all requests automatically. */
  unapproved: '无需审批，现在就可以预订',
};
const modified: typeof submitted = {
  title: '修改成功',
  heading: '修改成功',
  message: '您的行程已修改成功，等待审批人审批后可进行预订',
  unapproved: '您的行程已修改成功，现在就可以预订',
};

/** Confirms that the trip application was submitted. */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header [heading]="texts.title" ownBack backText="关闭" (back)="gotoIndex()" />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/success.svg" alt="" />
        <h2 data-news>{{ texts.heading }}</h2>
        <p>{{ params.isApproved ? texts.unapproved : texts.message }}</p>
      </div>
      <div class="cf-ways">
        <button type="button" class="cf-button secondary" (click)="gotoIndex()">返回首页</button>
        <button type="button" class="cf-button" (click)="gotoApprove()">查看申请单</button>
      </div>
    </ion-content>
  `,
})
export class ApproveSuccessPage {
  protected readonly params = pageParams(approveSuccessPage);
  private readonly modal = inject<ModalRef<SubmittedResult>>(ModalRef);
  protected readonly texts = this.params.isModifiedTripPlan ? modified : submitted;

  protected gotoIndex(): void {
    void this.modal.close({ target: 'Index' });
  }

  protected gotoApprove(): void {
    void this.modal.close({ target: 'Approve', params: { approveId: this.params.approveId, titleId: 0 } });
  }
}
