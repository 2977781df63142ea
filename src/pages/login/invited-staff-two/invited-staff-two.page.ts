import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { CheckMobile } from '@shared/checks';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MobileFieldComponent } from '@widgets/mobile-field/mobile-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { SmsCode } from '@widgets/sms-code/sms-code';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { Invitations } from '../invitation';
import { invitedStaffTwoPage, invitedStaffTwoThenNewPage, invitedStaffTwoThenOldPage } from '../pages';

/** An invited person confirms a mobile number. */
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
})
export class InvitedStaffTwoPage {
  private readonly invitation = pageParams(invitedStaffTwoPage);
  private readonly stack = inject(PageStack);
  private readonly invitations = inject(Invitations);
  private readonly msgbox = inject(MsgboxService);
  private readonly sending = new Tap({ keepsPageUsable: true });
  /** If no answer arrives, the user can try again here, so the option `outcome` isn't needed. */
  protected readonly checking = new Tap();

  readonly form = { mobile: '', msgCode: '' };
  readonly code = new SmsCode();

  constructor() {
    void this.invitations.recheck(this.invitation, this.stack);
  }

  async sendCode(): Promise<void> {
    const { mobile } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    if (!CheckMobile(mobile)) return this.msgbox.log('手机号格式不正确');
    await this.sending.run(() => this.code.sendTo(mobile));
  }

  async next(): Promise<void> {
    const { mobile, msgCode } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    if (!CheckMobile(mobile)) return this.msgbox.log('手机号格式不正确');
    if (!msgCode) return this.msgbox.log('验证码不能为空');
    await this.checking.run(async () => {
      const person = await this.invitations.proveMobile(mobile, msgCode, this.code);
      await this.stack.push(person.staff ? invitedStaffTwoThenOldPage : invitedStaffTwoThenNewPage, this.invitation);
    });
  }
}
