import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { LogoutService } from '@app/services/logout.service';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { CheckPassword } from '@shared/checks';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { AccountForm } from '../account-form';

/** After a change of password, the user has to log in again. */
@Component({
  imports: [FormsModule, IonButton, IonButtons, IonContent, PasswordFieldComponent, TitleBarComponent],
  templateUrl: './edit-pwd.page.html',
})
export class EditPwdPage extends AccountForm {
  private readonly ending = inject(LogoutService);

  oldPwd = '';
  newPwd = '';
  confirmPwd = '';
  /** Despite the name, `true` hides the passwords. */
  isShowPwd = true;

  changePwd(): void {
    this.isShowPwd = !this.isShowPwd;
  }

  async setPwd(): Promise<void> {
    const { oldPwd, newPwd, confirmPwd, msgbox } = this;
    if (!oldPwd) return msgbox.log('登录密码不能为空');
    if (!newPwd) return msgbox.log('新密码不能为空');
    if (!confirmPwd) return msgbox.log('确认密码不能为空');
    if (oldPwd === newPwd) return msgbox.log('原密码与新密码不能相同');
    if (confirmPwd !== newPwd) return msgbox.log('新密码与确认密码不一致');
    if (!CheckPassword(newPwd)) return msgbox.log('密码格式应为6-20位字母或数字');
    // If no answer arrives, the password may be changed already. A second attempt would then fail, so the user goes to
    // the login page.
    const advice = '请用新密码登录。如果登录不了，请用原密码。';
    const outcome = { at: '登录页', open: () => this.ending.logout(), advice };
    const change = () => this.staff.modifyPwd({ newPwd, pwd: oldPwd });
    if (await this.saving.run(change, { overlay: '提交中', outcome })) await this.signInAgain();
  }

  /** Logs out no matter how the user closes the notice. */
  private async signInAgain(): Promise<void> {
    const message = '密码修改成功，需要您重新登录';
    await this.overlays.alert({ title: '密码修改成功', message, buttons: ['重新登录'], outlivesLogin: true }).closed;
    await this.saving.run(() => this.ending.logout());
  }
}
