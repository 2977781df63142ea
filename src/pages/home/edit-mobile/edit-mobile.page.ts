import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { API } from '@api/rpc/client';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { settings } from '@settings';
import { errorText } from '@shared/error-text';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MobileFieldComponent } from '@widgets/mobile-field/mobile-field.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { SmsCode } from '@widgets/sms-code/sms-code';
import { AccountForm } from '../account-form';
import { staffInfoPage } from '../pages';

/** Binds another mobile number to the user's account. */
@Component({
  imports: [
    CodeFieldComponent,
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    MobileFieldComponent,
    PasswordFieldComponent,
    TitleBarComponent,
  ],
  templateUrl: './edit-mobile.page.html',
})
export class EditMobilePage extends AccountForm {
  readonly form = { pwd: '', mobile: '', msgCode: '' };
  readonly code = new SmsCode();
  /** People who came through DingTalk never chose a password, so they are told theirs. */
  readonly isDingtalk = /dingtalk/i.test(navigator.userAgent);
  protected readonly firstPassword = settings.dingTalkPassword;

  async sendCode(): Promise<void> {
    const { mobile } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    try {
      if (await API.module('auth').checkEmailAndMobile({ mobile })) await this.code.sendTo(mobile);
    } catch (error) {
      this.msgbox.log(errorText(error));
    }
  }

  async save(): Promise<void> {
    const { form, msgbox } = this;
    if (!form.pwd) return msgbox.log('登录密码不能为空');
    if (!form.mobile) return msgbox.log('手机号不能为空');
    if (!form.msgCode) return msgbox.log('验证码不能为空');
    await this.send(async () => {
      await this.staff.modifyMobile({ ...form, msgTicket: this.code.ticket ?? '' });
      msgbox.log('修改成功');
      void this.stack.push(staffInfoPage);
    });
  }
}
