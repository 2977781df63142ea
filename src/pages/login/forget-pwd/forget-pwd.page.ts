/*
 * Lets a user who can't log in prove control of the account's mobile number before choosing a new
 * password. sendCode requests the SMS code, and nextStep exchanges the number, the SMS code and
 * the ticket held in code for a permission. The permission isn't kept here: it goes straight to
 * the next page as its parameters.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { PageStack, Tap } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { CheckMobile } from '@shared/checks';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MobileFieldComponent } from '@widgets/mobile-field/mobile-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { SmsCode } from '@widgets/sms-code/sms-code';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { AccountService } from '../account.service';
import { ClearButtonComponent } from '../clear-button.component';
import { resetPwdPage } from '../pages';

/** The user confirms the account's mobile number by SMS code. */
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
})
export class ForgetPwdPage {
  private readonly stack = inject(PageStack);
  private readonly accounts = inject(AccountService);
  private readonly msgbox = inject(MsgboxService);
  private readonly sending = new Tap({ keepsPageUsable: true });
  protected readonly checking = new Tap();

  readonly form = { mobile: '', msgCode: '' };
  readonly code = new SmsCode();

  /**
   * Typed by the form's own keys, so a text field added to the form can be cleared without a
   * change here.
   */
  clearInput(field: keyof ForgetPwdPage['form']): void {
    this.form[field] = '';
  }

  async sendCode(): Promise<void> {
    const { mobile } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    // Checked before sending, so no SMS is requested for a malformed number.
    if (!CheckMobile(mobile)) return this.msgbox.log('手机号格式不正确');
    await this.sending.run(() => this.code.sendTo(mobile));
  }

  async nextStep(): Promise<void> {
    const { mobile, msgCode } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    if (!msgCode) return this.msgbox.log('验证码不能为空');
    // If code holds no ticket, the step ends here without a request to the server, whatever the
    // user has typed.
    if (!this.code.ticket) return this.msgbox.log('验证码不正确');
    await this.checking.run(async () => {
      // Uses the values read at the start of the method, so typing during the request doesn't
      // change what is checked.
      const permission = await this.accounts.getResetPermission(mobile, msgCode, this.code);
      // A wrong code arrives as undefined, not as an error. The page then stays open and the user
      // can correct the entry.
      if (permission) await this.stack.push(resetPwdPage, permission);
      else this.msgbox.log('验证码错误');
    });
  }
}
