import { Component, inject } from '@angular/core';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { ESex } from '@api/model/enums';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { Invitations, invitedPerson } from '../invitation';
import { invitedStaffTwoThenOldPage, loginPage } from '../pages';

/** An invited person with an account joins the company. */
@Component({
  selector: 'invited-staff-two-then-old-page',
  imports: [IonButton, IonButtons, IonContent, TitleBarComponent],
  template: `
    <ion-header heading="加入企业">
      <ion-buttons slot="end"><ion-button (click)="next()">完成</ion-button></ion-buttons>
    </ion-header>
    <ion-content>
      <p class="cf-notice info"><i class="icon-info"></i>您已经是澄帆的用户，点击完成直接加入企业</p>
      <section class="cf-card">
        @for (row of rows; track row.label) {
          <div class="cf-field">
            <span>{{ row.label }}</span>
            <span class="value">{{ row.value }}</span>
          </div>
        }
      </section>
    </ion-content>
  `,
})
export class InvitedStaffTwoThenOldPage {
  private readonly invitation = pageParams(invitedStaffTwoThenOldPage);
  private readonly stack = inject(PageStack);
  private readonly invitations = inject(Invitations);
  private readonly msgbox = inject(MsgboxService);
  private readonly joining = new Tap({
    outcome: {
      at: '登录页',
      open: () => this.stack.push(loginPage),
      advice: '请登录查看。如果没有加入，请重新打开邀请链接。',
    },
  });
  private readonly invited = invitedPerson.get();

  readonly form = {
    mobile: this.invited?.mobile ?? '',
    name: this.invited?.staff?.name ?? '',
    sex: this.invited?.staff?.sex === ESex.MALE ? ('男' as const) : ('女' as const),
  };
  protected readonly rows = [
    { label: '手机号', value: this.form.mobile },
    { label: '姓名', value: this.form.name },
    { label: '性别', value: this.form.sex },
  ];

  constructor() {
    void this.invitations.recheck(this.invitation, this.stack);
  }

  async next(): Promise<void> {
    await this.joining.run(async () => {
      await this.invitations.join(this.form, this.invitation, this.invited?.ticket);
      this.msgbox.log('注册成功');
      await this.stack.push(loginPage);
    });
  }
}
