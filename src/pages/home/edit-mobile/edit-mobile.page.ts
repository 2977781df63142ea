import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Tap } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { settings } from '@settings';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MobileFieldComponent } from '@widgets/mobile-field/mobile-field.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { SmsCode } from '@widgets/sms-code/sms-code';
import { AccountForm } from '../account-form';
import { OwnAccountService } from '../own-account.service';
import { staffInfoPage } from '../pages';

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
  private readonly account = inject(OwnAccountService);
  private readonly sending = new Tap({ keepsPageUsable: true });

  readonly form = { pwd: '', mobile: '', msgCode: '' };
  readonly code = new SmsCode();
  /** DingTalk users never chose a password, so the page tells them the initial one. */
  readonly isDingtalk = /dingtalk/i.test(navigator.userAgent);
  protected readonly firstPassword = settings.dingTalkPassword;

  async sendCode(): Promise<void> {
    const { mobile } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    await this.sending.run(async () => {
      if (await this.account.isMobileFree(mobile)) await this.code.sendTo(mobile);
    });
  }

  async save(): Promise<void> {
    const { form, msgbox } = this;
    if (!form.pwd) return msgbox.log('登录密码不能为空');
    if (!form.mobile) return msgbox.log('手机号不能为空');
    if (!form.msgCode) return msgbox.log('验证码不能为空');
    // If no answer arrives, the number may be changed already. A second attempt would then fail, so the user checks the
    // number in the profile.
    const outcome = { at: '个人资料', open: () => this.showProfile() };
    const change = async () => {
      await this.staff.modifyMobile({ ...form, msgTicket: this.code.ticket ?? '' });
      msgbox.log('修改成功');
      await this.showProfile();
    };
    await this.saving.run(change, { outcome });
  }

  private async showProfile(): Promise<void> {
    if (!(await this.stack.popTo(staffInfoPage))) await this.stack.push(staffInfoPage);
  }
}
