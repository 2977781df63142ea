import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { API } from '@api/rpc/client';
import { PageStack, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type InvitedPerson } from '@models/staff/auth.api';
import { CheckMobile } from '@shared/checks';
import { errorText } from '@shared/error-text';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MobileFieldComponent } from '@widgets/mobile-field/mobile-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { SmsCode } from '@widgets/sms-code/sms-code';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { Invitations, invitedPerson } from '../invitation';
import { invitedStaffTwoPage, invitedStaffTwoThenNewPage, invitedStaffTwoThenOldPage } from '../pages';

/** Has an invited person prove the mobile number, which decides how they join. */
@Component({
  selector: 'invited-staff-two-page',
  imports: [
    CodeFieldComponent,
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    MobileFieldComponent,
    TitleBarComponent,
  ],
  templateUrl: './invited-staff-two.page.html',
  host: { class: 'cf-column' },
})
export class InvitedStaffTwoPage {
  private readonly invitation = pageParams(invitedStaffTwoPage);
  private readonly stack = inject(PageStack);
  private readonly msgbox = inject(MsgboxService);

  readonly form = { mobile: '', msgCode: '' };
  readonly code = new SmsCode();

  constructor() {
    void inject(Invitations).recheck(this.invitation, this.stack);
  }

  async sendCode(): Promise<void> {
    const { mobile } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    if (!CheckMobile(mobile)) return this.msgbox.log('手机号格式不正确');
    await this.code.sendTo(mobile).catch((error) => this.msgbox.log(errorText(error)));
  }

  async next(): Promise<void> {
    const { mobile, msgCode } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    if (!CheckMobile(mobile)) return this.msgbox.log('手机号格式不正确');
    if (!msgCode) return this.msgbox.log('验证码不能为空');
    let person: InvitedPerson;
    try {
      person = await API.module('auth').inviteStaffone({ mobile, msgCode, msgTicket: this.code.ticket ?? '' });
    } catch (error) {
      // The user can correct the code and go on.
      return console.warn(error);
    }
    invitedPerson.set(person);
    void this.stack.push(person.staff ? invitedStaffTwoThenOldPage : invitedStaffTwoThenNewPage, this.invitation);
  }
}
