/*
 * Collects the data of a new company and its contact person, checks it on the device and sends it
 * through AccountService. The user first requests an SMS code with sendCode. The same code object
 * then goes to the server call together with the form, because it carries the ticket that belongs
 * to the SMS code. After a successful registration, an alert leads back to the page below this
 * one.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Overlays, PageStack, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { CheckMobile, CheckPassword, CheckUsername } from '@shared/checks';
import { TrimService } from '@shared/trim.service';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CallCustomServiceComponent } from '@widgets/call-service/call-custom-service.component';
import { MobileFieldComponent } from '@widgets/mobile-field/mobile-field.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { AccountService } from '../account.service';
import { companyRegisterPage } from '../pages';
import { PasswordEyeComponent } from '../password-eye.component';
import { RegistrationCode, noAnswerAdvice } from '../registration-code';

/** After the registration, the user can log in as the company's owner. */
@Component({
  selector: 'company-register-page',
  imports: [
    CallCustomServiceComponent,
    CodeFieldComponent,
    FormsModule,
    IonContent,
    MobileFieldComponent,
    PasswordEyeComponent,
    PasswordFieldComponent,
    TitleBarComponent,
  ],
  templateUrl: './company-register.page.html',
  styleUrl: './company-register.page.scss',
})
export class CompanyRegisterPage {
  private readonly params = pageParams(companyRegisterPage);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly trim = inject(TrimService);
  private readonly accounts = inject(AccountService);
  private readonly msgbox = inject(MsgboxService);
  private readonly sending = new Tap({ keepsPageUsable: true });
  /**
   * The login page is expected directly below this page, so going back is enough to reach it. The
   * success alert relies on the same order.
   */
  protected readonly saving = new Tap({
    outcome: { at: '登录页', open: () => this.stack.pop(), advice: noAnswerAdvice },
  });

  /** Fields that `change()` sets are null after the user has emptied them. */
  readonly form = {
    mobile: '' as string | null,
    msgCode: '',
    pwd: '' as string | null,
    name: '' as string | null,
    userName: '',
    referrerMobile: '' as string | null,
    promoCode: '',
  };
  /**
   * One object serves the whole visit, because registerCompany reads the ticket of the code that
   * sendCode requested.
   */
  readonly code = new RegistrationCode();
  /** Whether the promotion code came with a link, so the user can't change it. */
  disable = false;
  /** Despite the name, `true` hides the password. */
  isShowPwd = true;

  constructor() {
    // The page can also be opened without parameters. The promotion code then stays empty and
    // editable.
    const promoCode = this.params?.promoCode;
    if (!promoCode) return;
    this.form.promoCode = promoCode;
    this.disable = true;
  }

  change(field: 'mobile' | 'pwd' | 'name' | 'referrerMobile', value: string): void {
    // The value is cleaned on entry, so the later checks and the request use the same text. The
    // other form fields, such as userName, don't pass through here.
    this.form[field] = this.trim.clear(value);
  }

  changePwd(): void {
    this.isShowPwd = !this.isShowPwd;
  }

  async sendCode(): Promise<void> {
    // The constant stays narrowed to a string inside the callback below, where this.form.mobile
    // could be null again for the compiler.
    const { mobile } = this.form;
    if (!mobile) return this.msgbox.log('手机号不能为空');
    await this.sending.run(() => this.code.sendTo(mobile));
  }

  /**
   * Stops at the first fault, so the order of the checks decides which message appears. With a
   * valid mobile number but neither SMS code nor password, the user is told only about the missing
   * code. The password's format is checked last, after all the other fields have passed.
   */
  async company_register(): Promise<void> {
    const { form, msgbox } = this;
    if (!form.mobile) return msgbox.log('手机号不能为空');
    if (!CheckMobile(form.mobile)) return msgbox.log('手机号格式不正确');
    if (!form.msgCode) return msgbox.log('验证码不能为空');
    if (!form.pwd) return msgbox.log('密码不能为空');
    if (!form.name) return msgbox.log('企业名称不能为空');
    if (!form.userName) return msgbox.log('联系人不能为空');
    if (!CheckUsername(form.userName)) return msgbox.log('姓名格式不符合要求，请重新输入');
    // The referrer is optional: null and an empty string pass, and only a number that was entered
    // has to be valid.
    if (form.referrerMobile && !CheckMobile(form.referrerMobile)) return msgbox.log('推荐人手机号格式不正确');
    if (!CheckPassword(form.pwd)) return msgbox.log('密码格式应为6-20位字母或数字');
    // Without a success, the method ends here and leaves the form as it is, so the user doesn't
    // have to enter everything again.
    if (!(await this.saving.run(() => this.accounts.registerCompany(form, this.code)))) return;
    this.overlays.alert({
      title: '注册成功',
      message: '您的信息已经提交，我们将尽快与您联系',
      buttons: [{ text: '确认', handler: () => void this.stack.pop() }],
      backdropDismiss: false,
    });
  }
}
