import { Component, DestroyRef, type OnInit, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { C } from '@api/config';
import { ERR, type ERROR_CODE_C } from '@api/errors';
import { getAuthData, isComplete } from '@api/signature';
import { type AnyPageHandle, Overlays, type PageHooks, PageStack, Tap } from '@app/navigation';
import { RegisterBookingService } from '@app/packages/register-booking.service';
import { PhoneShell } from '@app/platform/phone-shell';
import { AutomaticLogins, type Target } from '@app/services/messaging/automatic-logins';
import { getCookie } from '@app/services/opened-for';
import { hideRecommend } from '@app/services/trip-keys';
import { IonContent } from '@ionic/angular/ion-content';
import { type LoginResponse } from '@models/staff/auth.api';
import { switchConfigPage } from '@pages/shell/pages';
import { settings } from '@settings';
import { CurrentLogin } from '@shared/current-login';
import { errorText } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { currentStaffId, lastLoginUser, storedLogin } from '@shared/login-keys';
import { loginShared } from '@shared/login-topics';
import { Work } from '@shared/work';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { AccountService } from '../account.service';
import { NightSeaComponent } from '../night-sea.component';
import { companyRegisterPage, forgetPwdPage } from '../pages';
import { PasswordEyeComponent } from '../password-eye.component';
import { LoginSetUp } from './login-set-up';

/** How long the button rests after a tap, and after how long the user is told that nothing happens. */
const lockedFor = 5000;
const patience = 60_000;
/** After how long without an answer a login that was accepted leads nowhere. */
const stranded = 9000;

/** Where people sign in, by hand or led here by a messaging client. */
@Component({
  // It comes with the first download, which the package for forms would make heavier.
  selector: 'login-page',
  imports: [IonContent, NightSeaComponent, PasswordEyeComponent],
  templateUrl: './login.page.html',
  styleUrls: ['../night.scss', './login.page.scss'],
})
export class LoginPage implements OnInit, PageHooks {
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly phone = inject(PhoneShell);
  private readonly booking = inject(RegisterBookingService);
  private readonly accounts = inject(AccountService);
  private readonly msgbox = inject(MsgboxService);
  private readonly setUp = inject(LoginSetUp);
  private readonly automatic = inject(AutomaticLogins);
  private readonly connection = inject(ApiInitService);
  private readonly currentLogin = inject(CurrentLogin);
  private readonly mailing = new Tap({ warn: true });
  /**
   * For the automatic logins. Who is signing in by hand means to be the person that they have typed, and who has lost
   * their login is replaced by nobody else.
   */
  private readonly finish: LoginPage['saveAndGoBackUrl'] = async (login, target) => {
    const isExpected = !this.isInUse || login?.accountId === this.formerAccountId;
    if (isExpected && !this.typed) await this.saveAndGoBackUrl(login, target, true);
  };

  userName = '';
  password = '';
  /** Whether the password is hidden. */
  isChangePwd = true;
  disableLogin = false;
  /** How many logins that were typed are under way. */
  private typed = 0;
  /** When an answer last came to the latest of them. */
  private heardAt = 0;
  /** How many logins are being carried out. */
  running = 0;
  /** Whether a login that was accepted has led nowhere. */
  private hasFailed = false;
  configName = '';
  showConfigName = false;
  readonly forgetPwdPage = forgetPwdPage;
  readonly companyRegisterPage = companyRegisterPage;

  /** Who used the app until the login was lost. */
  private readonly formerAccountId = this.currentLogin.lastAccountId;
  /** Whether somebody has used the app since it was opened. */
  private readonly isInUse = this.connection.hasAccepted;
  /** Who has signed out stays out. */
  private readonly isAutomatic = !this.currentLogin.hasSignedOut;
  /** It ends as soon as somebody signs in by hand, whatever answers are still to come. */
  private readonly automaticWork = new Work(undefined);

  constructor() {
    inject(EventBus).subscribe(loginShared, () => this.goOnAsInOtherTab(), inject(DestroyRef));
    const isByOffice = this.isAutomatic && !this.automatic.named && !!getCookie('LtpaToken');
    if (!isByOffice) this.userName = String(lastLoginUser.get() ?? '');
  }

  ngOnInit(): void {
    const { named } = this.automatic;
    this.automatic.named = undefined;
    const signIn = async () => {
      if (named) await this.finish(named);
      else if (!(await this.resume()) && this.isAutomatic) await this.automatic.oauthLogin(this.finish);
    };
    this.automaticWork.run(signIn).catch((error) => console.error(error));
  }

  /**
   * Goes on with a login that has no staff record yet, as the app was closed meanwhile. Gives whether there is one that
   * the servers still accept.
   */
  private async resume(): Promise<boolean> {
    const login = getAuthData();
    if (!isComplete(login) || currentStaffId.get()) return false;
    this.running++;
    const isRefused = await this.setUp.isRefused();
    if (!isRefused && !this.typed) await this.saveAndGoBackUrl(login);
    this.running--;
    return !isRefused;
  }

  private async goOnAsInOtherTab(): Promise<void> {
    const login = getAuthData();
    if (!isComplete(login) || this.running || this.stack.top?.instance !== this) return;
    this.userName = lastLoginUser.get() ?? '';
    await this.saveAndGoBackUrl(login);
  }

  pageWillEnter(): void {
    this.phone.colourStatusBar('#2A2B36');
    void C.$ready.then(() => {
      this.configName = C.name ?? '';
      this.showConfigName = this.checkShowConfigName();
    });
  }

  pageWillLeave(): void {
    this.phone.colourStatusBar('#488aff');
    this.password = '';
  }

  async showValue(): Promise<void> {
    if (settings.environmentSwitch.userName && this.userName === settings.environmentSwitch.userName) {
      this.enterSwitchConfig();
      return;
    }
    if (!this.userName) return this.msgbox.log('请输入用户名', 'middle', 'loginToast');
    if (!this.password) return this.msgbox.log('密码不能为空', 'middle', 'loginToast');
    if (this.disableLogin || this.isLeadingIn) return;
    this.disableLogin = true;
    setTimeout(() => (this.disableLogin = false), lockedFor);

    const late = setTimeout(() => this.msgbox.log('连接超时，请重新登录', '', 'waring'), patience);
    // Lost requests may hold all the browser's connections, so that a login that was accepted leads nowhere. It ends
    // before they are cut off: nobody hears of that.
    if ((this.typed || this.hasFailed) && storedLogin.get()) {
      this.currentLogin.lose();
      stop();
    }
    const restart = () => (this.heardAt = Date.now());
    restart();
    Work.current?.context.timers.push({ restart });
    this.running++;
    this.typed++;
    try {
      await this.saveAndGoBackUrl(await this.login());
    } catch (error) {
      if (isNotActivated(error)) this.showEmailPopup();
      else this.msgbox.log(errorText(error), '', 'waring');
    } finally {
      clearTimeout(late);
      this.running--;
      this.typed--;
    }
  }

  /** Whether who is typed was let in and still gets answers. On a slow line, another login would begin all over. */
  private get isLeadingIn(): boolean {
    const isSame = !!storedLogin.get() && this.userName.trim() === lastLoginUser.get();
    return this.typed > 0 && isSame && Date.now() - this.heardAt < stranded;
  }

  private async login(): Promise<LoginResponse> {
    this.userName = this.userName.trim();
    const { userName } = this;
    // What the servers have still to say of a login that they refuse would end this one too.
    if (this.connection.needLogin && storedLogin.get()) this.currentLogin.lose();
    const login = await this.accounts.login(userName, this.password);
    if (!isComplete(login)) throw new Error('登录失败，请重试');
    lastLoginUser.set(userName);
    hideRecommend.remove();
    void this.booking.registerConfig();
    return login;
  }

  async saveAndGoBackUrl(login: LoginResponse | null, target?: Target, isNamed = false): Promise<void> {
    const { formerAccountId } = this;
    this.running++;
    await this.setUp.saveAndGoBackUrl(login, { userName: this.userName.trim(), formerAccountId, target, isNamed });
    this.running--;
    this.hasFailed = true;
  }

  /** Whether the button takes no taps, though nothing is under way. */
  protected get isResting(): boolean {
    return this.disableLogin && !this.running;
  }

  changePwd(): void {
    this.isChangePwd = !this.isChangePwd;
  }

  buttonSelect(page: AnyPageHandle): void {
    void this.stack.push(page);
  }

  enterSwitchConfig(): void {
    void this.stack.push(switchConfigPage);
  }

  /** Whether the app runs on a host for testing. */
  checkShowConfigName(): boolean {
    return settings.environmentSwitch.hosts.some((host) => location.host.startsWith(host));
  }

  showEmailPopup(): void {
    this.overlays.alert({
      title: '邮箱未激活',
      message: `${this.userName}尚未激活，请获取激活邮件进行激活`,
      buttons: ['手机登录', { text: '获取激活邮件', handler: () => void this.getData() }],
    });
  }

  async getData(): Promise<void> {
    await this.mailing.run(async () => {
      if (await this.accounts.sendActivationLink(this.userName)) this.showSendEmailSuccess();
    });
  }

  showSendEmailSuccess(): void {
    this.overlays.alert({
      title: '邮件发送成功',
      message: `请进入邮箱${this.userName}，点击邮件中的链接完成激活，即可点击下方立即登录按钮进入系统。链接有效期24小时`,
      buttons: ['确定'],
    });
  }
}

function isNotActivated(error: unknown): boolean {
  const { code, msg } = (error ?? {}) as Partial<ERROR_CODE_C>;
  const expected = ERR.NO_VALIDATE_EMAIL;
  return code === expected.code && !!msg?.includes(expected.msg);
}
