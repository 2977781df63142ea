import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { CheckEmail } from '@shared/checks';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { AccountForm } from '../account-form';
import { OwnAccountService } from '../own-account.service';

/** The server sends an email with a link that activates the new address. */
@Component({
  imports: [FormsModule, IonButton, IonButtons, IonContent, PasswordFieldComponent, TitleBarComponent],
  templateUrl: './edit-email.page.html',
})
export class EditEmailPage extends AccountForm {
  private readonly account = inject(OwnAccountService);

  password = '';
  email = '';

  async setEmail(): Promise<void> {
    const { email, password, staff } = this;
    if (!password) return this.msgbox.log('登录密码不能为空');
    if (!CheckEmail(email)) return this.msgbox.log('邮箱不能为空且格式须正确');
    await this.saving.run(async () => {
      if (await this.account.changeEmail(staff, email, password)) void this.goBackAfterNotice(email);
    });
  }

  private async goBackAfterNotice(email: string): Promise<void> {
    const message = `为保障您的权益和能够及时收到通知消息，请尽快到${email}邮箱进行激活！`;
    await this.overlays.alert({ title: '邮件发送成功', message, buttons: ['确定'] }).closed;
    void this.stack.pop();
  }
}
