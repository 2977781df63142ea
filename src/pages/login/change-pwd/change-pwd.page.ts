import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { type Leaving, Overlays, type PageHooks, PageStack, Tap } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { Staff } from '@models/staff/staff';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { SmsCode } from '@widgets/sms-code/sms-code';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { FirstPasswordService } from './first-password.service';

/** A new user replaces the first password, and then logs in again. */
@Component({
  selector: 'change-pwd-page',
  imports: [
    CodeFieldComponent,
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    PasswordFieldComponent,
    TitleBarComponent,
  ],
  templateUrl: './change-pwd.page.html',
})
export class ChangePwdPage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly firstPassword = inject(FirstPasswordService);
  private readonly msgbox = inject(MsgboxService);
  private readonly sending = new Tap({ keepsPageUsable: true });
  private readonly leaving = new Tap();
  /** The SMS code is valid only once. So if no answer arrives, the user should log in instead of trying again. */
  protected readonly saving = new Tap({
    outcome: {
      at: '登录页',
      open: () => this.signInAgain(),
      advice: '请用新密码登录。如果登录不了，请用初始密码。',
    },
  });

  readonly form = { newPwd: '', repeatPwd: '', msg: '' };
  readonly code = new SmsCode();
  staff!: Staff;

  async pageCanEnter(): Promise<boolean> {
    const staff = await Staff.getCurrent();
    if (staff) this.staff = staff;
    return !!staff;
  }

  async sendCode(): Promise<void> {
    await this.sending.run(() => this.code.sendTo(this.staff.mobile));
  }

  /** Only the server checks whether the new password is good enough. */
  async savePwd(): Promise<void> {
    const { newPwd, repeatPwd, msg } = this.form;
    if (!newPwd) return this.msgbox.log('新密码不能为空');
    if (repeatPwd !== newPwd) return this.msgbox.log('两次密码输入不一致');
    if (!msg) return this.msgbox.log('请输入验证码');
    const change = { pwd: newPwd, msgCode: msg, msgTicket: this.code.ticket };
    if (!(await this.saving.run(() => this.staff.activeByModifyPwd(change)))) return;
    this.overlays.alert({
      title: '密码修改成功',
      message: '密码修改成功，需要您重新登录',
      buttons: [{ text: '重新登录', handler: () => void this.signInAgain() }],
      backdropDismiss: false,
      outlivesLogin: true,
    });
  }

  private async signInAgain(): Promise<void> {
    if (await this.leaving.run(() => this.firstPassword.leaveWechat())) this.leave();
  }

  protected leave(): void {
    void this.stack.pop();
  }

  /** Until the first password is changed, the user can't open other pages. So leaving this page logs the user out. */
  pageWillLeave(how: Leaving): void {
    if (how === 'popped') this.firstPassword.endLogin();
  }
}
