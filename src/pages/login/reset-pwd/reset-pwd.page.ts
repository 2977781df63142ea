/*
 * Checks a new password that the user enters twice, and sends it to the server with the permission
 * passed in by whoever opened the page. The checks run in a fixed order, and the first that fails
 * shows its message and ends the attempt. After a success, a dialog leads to the login page, which
 * is also where the user is sent if no answer arrives.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Overlays, PageStack, Tap, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { CheckPassword } from '@shared/checks';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { AccountService } from '../account.service';
import { ClearButtonComponent } from '../clear-button.component';
import { loginPage, resetPwdPage } from '../pages';

/** The user sets a new password after confirming the mobile number. */
@Component({
  selector: 'reset-pwd-page',
  imports: [
    ClearButtonComponent,
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    PasswordFieldComponent,
    TitleBarComponent,
  ],
  templateUrl: './reset-pwd.page.html',
})
export class ResetPwdPage {
  private readonly permission = pageParams(resetPwdPage);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly accounts = inject(AccountService);
  private readonly msgbox = inject(MsgboxService);
  /**
   * The server may accept `permission` only once. So if no answer arrives, the user should log in instead of trying
   * again.
   */
  protected readonly saving = new Tap({
    outcome: {
      at: '登录页',
      open: () => this.stack.push(loginPage),
      advice: '请用新密码登录。如果登录不了，请重新找回密码。',
    },
  });

  readonly form = { newPwd: '', confirmPwd: '' };
  /** Despite the name, `true` hides both passwords. */
  isShowPwd = true;

  clearInput(field: keyof ResetPwdPage['form']): void {
    this.form[field] = '';
  }

  changePwd(): void {
    this.isShowPwd = !this.isShowPwd;
  }

  async setPwd(): Promise<void> {
    const { form, msgbox } = this;
    // The trimmed text goes back into the form, so blanks around either entry neither count as a
    // difference nor reach the server.
    form.newPwd = form.newPwd.trim();
    form.confirmPwd = form.confirmPwd.trim();
    // Both checks for empty fields come before the comparison, because two empty entries would be
    // equal.
    if (!form.newPwd) return msgbox.log('新密码不能为空');
    if (!form.confirmPwd) return msgbox.log('重复密码不能为空');
    if (form.newPwd !== form.confirmPwd) return msgbox.log('两次密码不一致');
    // Checking one entry is enough, since both are equal by now.
    if (!CheckPassword(form.newPwd)) return msgbox.log('密码格式应为6-20位字母或数字');
    // Without a truthy result, the method ends here, so the dialog never reports a success that
    // didn't happen.
    if (!(await this.saving.run(() => this.accounts.resetPassword(this.permission, form.newPwd)))) return;
    // A tap beside the dialog doesn't close it, so the user goes on through its button to the
    // login page.
    this.overlays.alert({
      title: '密码重置成功',
      message: ' 密码修改成功，请重新登录',
      buttons: [{ text: '立即登录', handler: () => void this.stack.push(loginPage) }],
      backdropDismiss: false,
    });
  }
}
