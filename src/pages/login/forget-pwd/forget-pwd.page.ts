import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { API } from '@api/rpc/client';
import { PageStack } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { CheckMobile } from '@shared/checks';
import { errorText } from '@shared/error-text';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MobileFieldComponent } from '@widgets/mobile-field/mobile-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { SmsCode } from '@widgets/sms-code/sms-code';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { ClearButtonComponent } from '../clear-button.component';
import { resetPwdPage } from '../pages';

/** Lets somebody who has forgotten the password prove the account's mobile number. */
@Component({
  selector: 'forget-pwd-page',
  imports: [
    ClearButtonComponent,
    CodeFieldComponent,
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    MobileFieldComponent,
    TitleBarComponent,
  ],
  templateUrl: './forget-pwd.page.html',
  host: { class: 'cf-column' },
})
export class ForgetPwdPage {
  private readonly stack = inject(PageStack);
  private readonly msgbox = inject(MsgboxService);

  readonly form = { mobile: '', msgCode: '' };
  readonly code = new SmsCode();

  clearInput(field: keyof ForgetPwdPage['form']): void {
    this.form[field] = '';
  }

  async sendCode(): Promise<void> {
    const { mobile } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    if (!CheckMobile(mobile)) return this.msgbox.log('手机号格式不正确');
    await this.code.sendTo(mobile).catch((error) => this.msgbox.log(errorText(error)));
  }

  async nextStep(): Promise<void> {
    const { mobile, msgCode } = this.form;
    const msgTicket = this.code.ticket;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    if (!msgCode) return this.msgbox.log('验证码不能为空');
    if (!msgTicket) return this.msgbox.log('验证码不正确');
    try {
      const permission = await API.module('auth').validateMsgCheckCode({ msgCode, msgTicket, mobile });
      if (!permission) return this.msgbox.log('验证码错误');
      const { accountId, sign, expireAt: timestamp } = permission;
      void this.stack.push(resetPwdPage, { accountId, sign, timestamp });
    } catch (error) {
      this.msgbox.log(errorText(error));
    }
  }
}
