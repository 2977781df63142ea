import { Component, DestroyRef, inject } from '@angular/core';
import { ApiInitService, hasLostCompany } from '@api/api-init.service';
import { ERR } from '@api/errors';
import { isSignedIn } from '@api/signature';
import { Staff } from '@models/staff/staff';
import { loginPage } from '@pages/login/pages';
import { CurrentLogin } from '@shared/current-login';
import { EventBus } from '@shared/event-bus';
import { latest } from '@shared/latest';
import { currentStaffId, storedLogin, storedStaff } from '@shared/login-keys';
import { companyLost, loadRetried, loginFailed, loginSucceeded, userChanged } from '@shared/login-topics';
import { whenIdle } from '@shared/when-idle';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { Navigation, Overlays, PageStackOutlet } from '../navigation';
import { packageInterceptors } from '../packages/interceptors';
import { RegisterBookingService } from '../packages/register-booking.service';
import { RegisterTokenService } from '../packages/register-token.service';
import { ActivityService } from '../services/activity.service';
import { CommonDataService } from '../services/common-data.service';
import { type Reward, rewardEarned, submitSuccess } from '../services/frame-topics';
import { LoginPrompt } from '../services/login-prompt';
import { networkOnline } from '../services/network.service';
import { PushService } from '../services/push.service';
import { openFirstPage } from './first-page';
import { RewardBoxComponent } from './reward-box.component';
import { SubmitSuccessComponent } from './submit-success.component';

/**
 * The component around all pages for signed-in users. Loads the user's data, and opens the login page if nobody is
 * signed in.
 */
@Component({
  selector: 'need-auth',
  imports: [PageStackOutlet, RewardBoxComponent, SubmitSuccessComponent],
  template: `
    @if (isOutermost) {
      <page-stack [swipeBack]="false" />
    }
    @if (hasCoins && activeDate) {
      <reward-box [reward]="activeDate" (closed)="closeActiveBox()" />
    }
    @if (isSubmitSuccess) {
      <app-submit-success />
    }
  `,
})
export class NeedAuthComponent {
  currentStaff?: Staff;
  activeDate?: Reward;
  hasCoins = false;
  isSubmitSuccess = false;

  private readonly bus = inject(EventBus);
  private readonly navigation = inject(Navigation);
  private readonly push = inject(PushService);
  private readonly userData = inject(CommonDataService);
  private readonly activities = inject(ActivityService);
  private readonly prompt = inject(LoginPrompt);
  private readonly login = inject(CurrentLogin);
  private readonly connection = inject(ApiInitService);
  private readonly msgbox = inject(MsgboxService);
  private readonly loadStaff = latest();
  private readonly overlays = inject(Overlays);
  private readonly firstPage: Promise<void>;
  /** False inside `NotAuthComponent`, which already shows the page stack. */
  protected readonly isOutermost = !this.navigation.rootStack.top;

  constructor() {
    void inject(RegisterBookingService).registerConfig();
    void inject(RegisterTokenService).registerConfig();
    this.prompt.isFirst = true;

    const owner = inject(DestroyRef);
    this.bus.subscribe(submitSuccess, () => this.thank(), owner);
    this.bus.subscribe(userChanged, () => this.initPage(), owner);
    // After a start without a connection, the user's record is missing. Load it when the connection is back.
    const again = () => void (this.currentStaff || this.initPage());
    this.bus.subscribe(networkOnline, again, owner);
    document.addEventListener('CONNECT_AGAIN', again);
    owner.onDestroy(() => document.removeEventListener('CONNECT_AGAIN', again));
    this.bus.subscribe(loginFailed, () => this.toLogin(), owner);
    const needsLogin = () => !isSignedIn() || this.connection.needLogin;
    this.bus.subscribe(loadRetried, () => needsLogin() && this.prompt.open(), owner);
    // The phone may delete the stored login while the app is running, so check the login whenever a page opens.
    owner.onDestroy(this.navigation.onWillEnter(() => isSignedIn() || this.toLogin()));
    this.bus.subscribe(companyLost, () => this.leaveCompany(), owner);
    this.bus.subscribe(loginSucceeded, () => this.getActive(), owner);
    this.bus.subscribe(rewardEarned, (reward) => this.showReward(reward), owner);

    // Don't wait for the user's record: users without a login must see a page, too.
    this.firstPage = this.isOutermost ? openFirstPage() : Promise.resolve();
    // The topic `companyLost` may have been published before this component existed.
    if (hasLostCompany()) void this.leaveCompany();
    void this.initPage();
    // The trips tab requests orders as soon as it opens, so load the booking interceptor in advance.
    void this.firstPage.then(() => whenIdle(packageInterceptors.booking));
  }

  async initPage(): Promise<void> {
    void this.push.initJPush();
    try {
      await this.loadUser();
    } catch (error) {
      // If the login was lost, the login page opens anyway, so don't log this error.
      if ((error as { code?: number } | null)?.code !== ERR.NEED_LOGIN.code) console.error(error);
    }
  }

  private async loadUser(): Promise<void> {
    const isNewest = await this.loadStaff(
      async () => {
        const staff = isSignedIn() ? await Staff.getCurrent() : undefined;
        // The next requests need the token. If the token server refuses the login, `getToken()` ends the login.
        if (staff) await this.userData.getToken();
        return staff;
      },
      (staff) => {
        this.currentStaff = staff;
        storedStaff.set(staff);
      },
    );
    if (!isNewest || !this.currentStaff) return;
    await this.getActive();
  }

  /** Stores the id of the activity in which staff now earn coins, for the coin shop. */
  async getActive(): Promise<void> {
    try {
      await this.activities.running();
    } catch (error) {
      console.error(error);
    }
  }

  closeActiveBox(): void {
    this.hasCoins = false;
  }

  private async toLogin(): Promise<void> {
    await this.firstPage;
    const { rootStack } = this.navigation;
    // A page that needs no login may lie above the login page, so search the whole stack.
    if (rootStack.pages.some(({ handle }) => handle === loginPage) || !this.prompt.isFirst) return;
    this.prompt.isFirst = false;
    this.overlays.closeAll();
    void rootStack.push(loginPage);
    // Show this toast only if a login was lost. The user may also have just opened the app, signed out, or been refused
    // by all their companies. During a login, there is a stored login, but no staff record yet.
    const { lastAccountId, isTurnedAway } = this.login;
    const isSigningIn = storedLogin.get() && !currentStaffId.get();
    const isLost = this.connection.hasAccepted && lastAccountId && !isTurnedAway && !isSigningIn;
    if (isLost) this.msgbox.log('登录已失效，请重新登录');
  }

  private async leaveCompany(): Promise<void> {
    await this.firstPage;
    await this.userData.leaveCompany();
  }

  private showReward({ coins, remark }: Reward): void {
    this.activeDate = { coins: String(coins).split('.')[0], remark };
    this.hasCoins = true;
  }

  private thank(): void {
    this.isSubmitSuccess = true;
    setTimeout(() => (this.isSubmitSuccess = false), 1000);
  }
}
