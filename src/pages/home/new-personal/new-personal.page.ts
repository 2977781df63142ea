/*
 * Holds the data of the personal tab and turns its taps into navigation. `initiate()` is the
 * single loader: page entry, a return to the page and the bus topics for approvals and the network
 * all lead to it. It reads the staff record first, because later requests such as the coin account
 * depend on it, and then runs those requests side by side. Each request fills its own field. After
 * an identity change, `forget()` empties the same fields, so no data of the former user stays
 * until the next load.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { tripApproveNumberChanged } from '@app/services/approval-topics';
import { networkOnline } from '@app/services/network.service';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type PageHandle, PageStack, Tap, fetchAhead } from '@app/navigation';
import { BookingOrdersService } from '@app/packages/booking-orders.service';
import { CfCarInitService } from '@app/packages/cf-car-init.service';
import { BusinessCarService } from '@app/packages/entry-services';
import { type CoinAccount, CoinService } from '@app/services/coin.service';
import { PageBase } from '@app/services/page-base';
import { TravelStandardService } from '@app/services/travel-standard.service';
import { type TravelPolicy } from '@models/company/travel-policy';
import { Staff } from '@models/staff/staff';
import { EStaffRole } from '@models/staff/staff.enums';
import { EPageType } from '@models/trip/trip.enums';
import { approveListPage, approvePendingPage } from '@pages/approval/pages';
import { cardCouponsPage, coinAccountListPage } from '@pages/coins/pages';
import { manageIndexPage, otherServerPage } from '@pages/company/pages';
import { tripListPage } from '@pages/trip/list/pages';
import { identityChanged } from '@shared/login-topics';
import { withTimeout } from '@shared/timeouts';
import { reloadOnReturn } from '@ui/polling';
import { TransformUnitPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { OwnAccountService } from '../own-account.service';
import { feedBackPage, noticeIndexPage, staffInfoPage } from '../pages';

/** The tab 我的. Reloads whenever it appears. */
@Component({
  imports: [AvatarComponent, IonButton, IonButtons, IonContent, TitleBarComponent, TransformUnitPipe],
  templateUrl: './new-personal.page.html',
  styleUrl: './new-personal.page.scss',
})
export class NewPersonalPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly account = inject(OwnAccountService);
  private readonly coins = inject(CoinService);
  private readonly travelStandard = inject(TravelStandardService);
  private readonly orders = inject(BookingOrdersService);
  private readonly carRules = inject(CfCarInitService);
  private readonly cars = inject(BusinessCarService);

  private readonly opening = new Tap();

  staff?: Staff;
  isAdmin = false;
  /**
   * Undefined means that no load has succeeded yet, null that the load found none. `coinAccount`
   * follows the same rule.
   */
  travelPolicy?: TravelPolicy | null;
  coinAccount?: CoinAccount | null;
  /**
   * An answer without data becomes an empty object, so undefined still means that nothing has been
   * loaded.
   */
  tripBudget?: { planTripNum?: number; savedMoney?: number };
  /** The number of unread notifications, by `ENoticeType`. */
  statisticInfo?: Record<number, { unReadNum: number }>;
  isHaveNewInfo = false;
  waitApproveNumber = 0;
  /** True until the first load has succeeded or failed. */
  protected isLoading = true;

  constructor() {
    super();
    fetchAhead(tripListPage, approvePendingPage, approveListPage, noticeIndexPage, staffInfoPage);
    this.orders.fetchAhead();
    // `inject()` works only in an injection context such as this constructor, so the reference is
    // taken here and handed to the subscriptions.
    const owner = inject(DestroyRef);
    // A changed approval count reloads all data of the page, not just `waitApproveNumber`.
    this.bus.subscribe(tripApproveNumberChanged, () => this.initiate(), owner);
    this.bus.subscribe(identityChanged, () => this.forget(), owner);
    // Loads the page if the app was started offline.
    this.bus.subscribe(networkOnline, () => this.staff || this.initiate(), owner);
    reloadOnReturn(() => this.initiate());
  }

  pageWillEnter(): void {
    void this.initiate();
  }

  /** If a request fails, the page keeps its old data, or shows a dash for an unknown number. */
  async initiate(): Promise<void> {
    try {
      const staff = await withTimeout(Staff.getCurrent());
      // Without a staff record the fields keep their values, but the `finally` block still ends
      // the loading state.
      if (!staff) return;
      this.staff = staff;
      this.isAdmin = staff.roleId === EStaffRole.OWNER || staff.roleId === EStaffRole.ADMIN;
      // These are functions rather than running promises, so no request starts before `map()`
      // calls them below. Being async, they also turn a synchronous throw into a rejection that
      // the `catch` there can handle.
      const steps = [
        async () => (this.travelPolicy = (await staff.getTravelPolicy()) ?? null),
        async () => (this.coinAccount = (await this.coins.getCoinAccountByAccountId(staff.accountId!)) ?? null),
        async () => (this.tripBudget = (await this.account.getTripBudget()) ?? {}),
        async () => {
          this.statisticInfo = await staff.statisticNoticeByType();
          // One category with unread notifications is enough: counts of 0 and 3 give true, and an
          // empty record gives false.
          this.isHaveNewInfo = Object.values(this.statisticInfo).some(({ unReadNum }) => unReadNum > 0);
        },
        async () => (this.waitApproveNumber = await staff.getWaitApproveTripNumber()),
      ];
      // Each step has its own time limit and its own `catch`, so one failure can't reject the
      // whole group. If the coin request fails, for example, the travel policy is still filled in.
      // Fields change as their answers arrive, but the loading state ends only after the slowest
      // step.
      await Promise.all(
        steps.map((step) => withTimeout<unknown>(step()).catch((error) => console.log('初始化数据时错误：', error))),
      );
    } catch (error) {
      // Reached when reading the staff record fails or takes too long. Failures of the steps are
      // already caught above.
      console.log('初始化数据时错误：', error);
    } finally {
      // Later loads don't set this back to true, so old data stays visible during a reload. Only
      // `forget()` does.
      this.isLoading = false;
    }
  }

  /** Called after a switch to another user or company. */
  private forget(): void {
    // `initiate()` keeps old values when a request fails, so they must be cleared here. Otherwise
    // one failed request after the switch would leave the former user's value on the page.
    this.staff = this.travelPolicy = this.coinAccount = this.tripBudget = this.statisticInfo = undefined;
    this.isAdmin = this.isHaveNewInfo = false;
    this.waitApproveNumber = 0;
    this.isLoading = true;
  }

  /**
   * Negative savings count as 0: -50 gives 0, 120 stays 120, and a missing amount gives 0. The
   * argument itself must be an object, so `tripBudget` has to be loaded before this is called.
   */
  protected saved({ savedMoney = 0 }: { savedMoney?: number }): number {
    return Math.max(0, savedMoney);
  }

  enterNotice(): void {
    this.open(noticeIndexPage);
  }

  staffDetail(): void {
    this.open(staffInfoPage);
  }

  showTravelPolicy(): void {
    this.travelStandard.show(this.travelPolicy);
  }

  toCard(): void {
    this.open(cardCouponsPage);
  }

  toListPage(): void {
    this.open(coinAccountListPage);
  }

  toPlaneOrderList(): void {
    void this.orders.open('planeOrderList', this.stack);
  }

  toTrainOrderList(): void {
    void this.orders.open('trainOrderList', this.stack);
  }

  toHotelOrderList(): void {
    void this.orders.open('hotelOrderList', this.stack);
  }

  /**
   * The rule is read on each run, so a change takes effect without reloading the page. A rule id
   * with status 1 opens the car service. An id with another status shows that the rule is
   * disabled, and no id asks the user to set one up.
   */
  toCreatCarOrder(): void {
    void this.opening.open(async () => {
      const { ruleId, status } = await this.carRules.getRule();
      if (ruleId && status === 1) return this.cars.mapHome();
      const message = ruleId ? '用车制度已停用' : '请设置用车制度';
      this.overlays.alert({ title: '提示', message, buttons: ['确定'] });
    });
  }

  toCarOrderList(): void {
    void this.cars.carOrderList();
  }

  gotoApprove(): void {
    this.open(approvePendingPage);
  }

  /**
   * Opens the same page as `gotoReimbursement()`. Only the page type in the parameters tells the
   * two lists apart.
   */
  gotoTrip(): void {
    void this.stack.push(tripListPage, { isTripPlanList: EPageType.PLAN });
  }

  gotoReimbursement(): void {
    void this.stack.push(tripListPage, { isTripPlanList: EPageType.INVOICE });
  }

  gotoTripApprove(): void {
    this.open(approveListPage);
  }

  manage(): void {
    this.open(manageIndexPage);
  }

  toOtherServerPage(): void {
    this.open(otherServerPage);
  }

  toFeedBackPage(): void {
    this.open(feedBackPage);
  }

  private open(page: PageHandle): void {
    void this.stack.push(page);
  }
}
