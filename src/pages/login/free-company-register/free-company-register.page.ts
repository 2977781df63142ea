/*
 * Registers a company from a form on the website and can mark several faulty fields at the same
 * time. company_register first lets check fill errorMsg. If there is a fault, nothing is sent and
 * the messages disappear after a delay. Otherwise the form goes to the server together with code,
 * which holds the ticket for the SMS code. After a success, the only button of the alert takes the
 * user back to the website.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Overlays, PageStack, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { settings } from '@settings';
import { CheckMobile, CheckPassword, CheckUsername } from '@shared/checks';
import { GetCodeComponent } from '@widgets/sms-code/get-code.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { AccountService } from '../account.service';
import { freeCompanyRegisterPage, loginPage } from '../pages';
import { PasswordEyeComponent } from '../password-eye.component';
import { RegistrationCode, noAnswerAdvice } from '../registration-code';
import { WebPanelComponent } from '../web-panel.component';

/** Milliseconds until the error messages next to the fields disappear. */
const readingTime = 3000;

/** Opened from the website in a browser window. Unlike `CompanyRegisterPage`, keeps the spaces that the user enters. */
@Component({
  selector: 'free-company-register-page',
  imports: [FormsModule, GetCodeComponent, IonContent, NgTemplateOutlet, PasswordEyeComponent, WebPanelComponent],
  host: { class: 'cf-wide' },
  templateUrl: './free-company-register.page.html',
  styleUrl: './free-company-register.page.scss',
})
export class FreeCompanyRegisterPage {
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly accounts = inject(AccountService);
  private readonly msgbox = inject(MsgboxService);
  private readonly sending = new Tap({ keepsPageUsable: true });
  /**
   * The page is opened straight from the website, so the login page is pushed here, whereas
   * CompanyRegisterPage goes back to it.
   */
  private readonly saving = new Tap({
    overlay: '注册中…',
    outcome: { at: '登录页', open: () => this.stack.push(loginPage), advice: noAnswerAdvice },
  });

  /**
   * registerCompany spreads this whole object into its request, so a field added here is sent to
   * the server too.
   */
  readonly form = {
    mobile: pageParams(freeCompanyRegisterPage)?.phone ?? '',
    msgCode: '',
    pwd: '',
    name: '',
    userName: '',
    /** Tells the server that the company came from the website. */
    source: 1,
    referrerMobile: '',
  };
  /**
   * One message for each field that check examines. An empty string means that there is nothing to
   * show.
   */
  readonly errorMsg = { companyMsg: '', userNameMsg: '', mobileMsg: '', msgCodeMsg: '', pwdMsg: '' };
  readonly code = new RegistrationCode();
  readonly terms = `${settings.website}/company/clause`;
  /** Despite the name, `true` hides the password. */
  isShowPwd = true;

  changePwd(): void {
    this.isShowPwd = !this.isShowPwd;
  }

  async sendCode(): Promise<void> {
    const { mobile } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    await this.sending.run(() => this.code.sendTo(mobile));
  }

  async company_register(): Promise<void> {
    // The messages stay for 3000 milliseconds and are then cleared together. The void operator
    // drops the timer's ID, so the method still returns nothing.
    if (!this.check()) return void setTimeout(() => this.clearErrorMsg(), readingTime);
    if (!(await this.saving.run(() => this.accounts.registerCompany(this.form, this.code)))) return;
    this.overlays.alert({
      title: '注册成功',
      message: '您的信息已经提交，我们将尽快与您联系',
      buttons: [{ text: '返回官网首页', handler: () => this.goToWebsite() }],
      backdropDismiss: false,
    });
  }

  /** Returning false keeps the alert open. Closing it would change the browser's history and so stop the navigation. */
  private goToWebsite(): false {
    location.assign(settings.website);
    return false;
  }

  clearErrorMsg(): void {
    // The object is emptied in place, not replaced. The cast is needed because Object.keys returns
    // plain strings.
    for (const field of Object.keys(this.errorMsg)) this.errorMsg[field as keyof typeof this.errorMsg] = '';
  }

  /**
   * Returns whether the form can be sent and, as a side effect, writes the messages into errorMsg.
   * The company's name is trimmed only for this check: a name made of spaces is refused, but
   * spaces around a real name are sent.
   */
  private check(): boolean {
    const { mobile, msgCode, pwd, name, userName } = this.form;
    // The rules run from top to bottom, and a later match for the same field replaces the earlier
    // message. The double negation keeps format rules away from empty values: an empty mobile
    // matches the rule for a missing number, but not the one for a wrong format.
    const faults: [isWrong: boolean, field: keyof typeof this.errorMsg, message: string][] = [
      [!name.trim(), 'companyMsg', '请填写企业名称'],
      [!userName, 'userNameMsg', '请填写您的姓名'],
      [!CheckUsername(userName), 'userNameMsg', '姓名格式不符合要求，请重新输入'],
      [!mobile, 'mobileMsg', '手机号不能为空'],
      [!!mobile && !CheckMobile(mobile), 'mobileMsg', '手机号格式不正确'],
      [!msgCode, 'msgCodeMsg', '验证码不能为空'],
      [!pwd, 'pwdMsg', '密码不能为空'],
      [!!pwd && !CheckPassword(pwd), 'pwdMsg', '密码格式应为6-20位字母或数字'],
    ];
    // Collects all faults instead of stopping at the first. If only name and pwd are empty, found
    // has two entries, companyMsg and pwdMsg get a text, and the result is false.
    const found = faults.filter(([isWrong]) => isWrong);
    for (const [, field, message] of found) this.errorMsg[field] = message;
    return !found.length;
  }
}
