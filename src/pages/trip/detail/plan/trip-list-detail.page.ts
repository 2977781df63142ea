import { Component, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { EModifyStatus } from '@api/model/enums';
import { type PageHooks, PagePlace, PageStack, Tap, pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { tripsChanged } from '@app/services/trip-topics';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { EPageType, EPlanStatus, ToBudegtPage } from '@models/trip/trip.enums';
import { ApprovalPrompts } from '@pages/approval';
import { staffInfoPage } from '@pages/home/pages';
import { createPage } from '@pages/trip/application/pages';
import { showList } from '@pages/trip/blocks';
import { TpHeaderTwoComponent, isReplaced } from '@pages/trip/list';
import { tripListPage } from '@pages/trip/list/pages';
import { isBeforeToday } from '@shared/dates';
import { errorText } from '@shared/error-text';
import { LoadedRecord } from '@shared/loaded-record';
import { confirmed } from '@ui/confirmed';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CallCustomServiceComponent } from '@widgets/call-service/call-custom-service.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { TpDetailComponent } from '../destinations/tp-detail.component';
import { budgetDetailPage, modifiedListPage, saveRewardPage, tripListDetailPage, tripPlanOrderPage } from '../pages';
import { countFailed } from './plan-invoices';
import { type Figure, type Operation, controlsOf, figuresOf, hasMisfits, opensPage } from './plan-view';
import { type ShownPlan, TripPlanService } from './trip-plan.service';

/** An approved trip, with its bookings or its invoices. */
@Component({
  imports: [
    CallCustomServiceComponent,
    CfIconComponent,
    IonContent,
    IonFooter,
    PageStateComponent,
    TitleBarComponent,
    TpDetailComponent,
    TpHeaderTwoComponent,
  ],
  templateUrl: './trip-list-detail.page.html',
  styleUrl: './trip-list-detail.page.scss',
})
export class TripListDetailPage extends PageBase implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);
  private readonly plans = inject(TripPlanService);
  private readonly prompts = inject(ApprovalPrompts);
  private readonly msgbox = inject(MsgboxService);
  private readonly params = pageParams(tripListDetailPage);
  private readonly tripId = this.params.tripId;

  protected readonly view = Number(this.params.isTripPlanList);
  protected readonly isPlanView = this.view === EPageType.PLAN;
  protected readonly plan = new LoadedRecord<ShownPlan>((arrived) => this.plans.load(this.tripId, arrived));
  private readonly invoice_list = new LoadedRecord(
    () => Promise.all(this.plan.value?.details.map((detail) => detail.getInvoices()) ?? []),
    { failed: (error) => this.msgbox.log(errorText(error)) },
  );
  private readonly opening = new Tap();
  /** This `Tap` is also busy while the user answers a question, so a double tap asks only once. */
  protected readonly starting = new Tap();
  private readonly acting = new Tap({
    overlay: '处理中',
    outcome: {
      at: this.isPlanView ? '我的行程' : '我的报销',
      open: () => showList(this.stack, tripListPage, { isTripPlanList: this.view }),
    },
  });
  protected readonly controlsOf = controlsOf;

  /** The data that has arrived so far. The plan appears before its items. */
  protected get known(): Partial<ShownPlan> {
    return this.plan.value ?? this.plan.arrived;
  }

  protected get isNeedBudget(): boolean {
    return this.known.isNeedBudget ?? true;
  }

  protected get figures(): Figure[] {
    return this.isNeedBudget ? figuresOf(this.known, this.view) : [];
  }

  protected get isCancelled(): boolean {
    return this.known.tripPlan?.status === EPlanStatus.CANCEL;
  }

  protected get isReplaced(): boolean {
    return !!this.known.tripPlan && isReplaced(this.known.tripPlan);
  }

  /** Whether only others can book for this trip, for example because a modification has removed the user. */
  protected get isOutsider(): boolean {
    return this.isPlanView && this.known.takesPart === false && !this.isCancelled && !this.isReplaced;
  }

  protected get hasMisfits(): boolean {
    const { value } = this.plan;
    if (!this.isPlanView || !value || isBeforeToday(value.tripPlan.backAt)) return false;
    return hasMisfits(value.tripPlan, value.details);
  }

  protected get hasFailedInvoices(): boolean {
    return this.known.tripPlan?.auditStatus === EAuditStatus.INVOICE_NOT_PASS;
  }

  protected get notPassInvoice(): number {
    return countFailed(this.invoice_list.value?.flat());
  }

  protected get showsModification(): boolean {
    return this.isPlanView && this.known.tripPlan?.modifyStatus === EModifyStatus.MODIFYING;
  }

  constructor() {
    super();
    reloadOnReturn(() => this.acting.busy || this.tripInit());
  }

  pageWillEnter(): void {
    void this.tripInit();
  }

  /** The plan arrives as a new object, so the components on the page load again, too. */
  protected async tripInit(load = this.plan.reload()): Promise<void> {
    await load;
    const { value, loading, error } = this.plan;
    // In these states, the page loads the invoices to count the rejected ones.
    const isAudited =
      value && [EAuditStatus.AUDITING, EAuditStatus.INVOICE_NOT_PASS].includes(value.tripPlan.auditStatus);
    if (isAudited && !loading && !error) await this.invoice_list.reload();
  }

  protected goDetail(): void {
    void this.stack.push(budgetDetailPage, { tripPlanId: this.tripId, toBudegtPage: ToBudegtPage.TripPlan });
  }

  protected toOrderList(): void {
    if (this.known.tripPlan) void this.stack.push(tripPlanOrderPage, { tripPlanId: this.tripId });
  }

  protected start(operation: Operation, shown: ShownPlan): void {
    const go = () => this[operation](shown);
    void (opensPage(operation) ? this.opening.open(go) : this.starting.run(go));
  }

  private async openReplacement({ tripPlan }: ShownPlan): Promise<void> {
    const { id: tripId } = await this.plans.replacementOf(tripPlan);
    await this.place.giveWayTo(tripListDetailPage, { ...this.params, tripId });
  }

  private async cancelTrip(shown: ShownPlan): Promise<void> {
    // This button only appears if nothing is booked, so there are no known orders to warn about.
    const remark = await this.prompts.reasonToCallOff(async () => [await this.plans.reloadPlan(shown.tripPlan)]);
    if (!remark || !(await this.act(() => shown.tripPlan.cancel({ remark })))) return;
    // `shown` is outdated if the page has loaded the plan again since the tap.
    if (this.plan.value) this.plan.value.isCalledOff = true;
  }

  private async editTrip({ tripPlan }: ShownPlan): Promise<void> {
    if (!(await this.prompts.confirmDespiteOrders([tripPlan]))) return;
    const reason = await this.prompts.shortReason('修改原因');
    if (!reason) return;
    await this.plans.saveModifyReason(tripPlan, reason);
    const { query, id: tripPlanId, approveId } = tripPlan;
    await this.stack.push(createPage, { query, tripPlanId, approveId: approveId ?? undefined });
  }

  private async modifyApproveList({ tripPlan }: ShownPlan): Promise<void> {
    await this.stack.push(modifiedListPage, { approveId: await this.plans.newestApproveId(tripPlan) });
  }

  private async cancelModify({ tripPlan }: ShownPlan): Promise<void> {
    if (!(await this.prompts.confirmRollBack())) return;
    const rollBack = async () => {
      const isDone = await this.plans.rollBack(tripPlan);
      this.msgbox.log(isDone ? '撤销成功' : '撤销失败');
    };
    await this.act(rollBack);
  }

  private async approveTripPlan(): Promise<void> {
    if (!(await confirmed(this.overlays, { title: '确认将所有出差票据提交审核吗？' }))) return;
    if (await this.act(() => this.plans.commit(this.tripId))) this.msgbox.log('提交成功');
  }

  private async makeSpendReport(): Promise<void> {
    try {
      await this.plans.makeSpendReport(this.tripId);
      this.overlays.alert({ title: '操作成功!', message: '报销单已发送到您的邮箱!', buttons: ['确定'] });
    } catch (error) {
      const { code, msg } = (error ?? {}) as { code?: number; msg?: string };
      if (code === ERR.EMAIL_EMPTY.code) return this.offerEmailSettings();
      this.overlays.alert({
        title: '报销单生成失败!',
        message: msg || '报销单生成失败,请稍后重试!',
        buttons: ['确定'],
      });
    }
  }

  private async offerEmailSettings(): Promise<void> {
    const question = { title: '邮箱未完成绑定', message: '您还未绑定邮箱或邮箱未激活，请完成后再生成报销单' };
    if (await confirmed(this.overlays, { ...question, yes: '前往设置' })) await this.stack.push(staffInfoPage);
  }

  private async finishTripPlan(): Promise<void> {
    if (!(await this.act(() => this.plans.complete(this.tripId)))) return;
    await this.overlays.modal(saveRewardPage, { tripPlanId: this.tripId }).opened;
  }

  private async routeToInvoice(): Promise<void> {
    await this.stack.push(tripListDetailPage, { tripId: this.tripId, isTripPlanList: EPageType.INVOICE });
  }

  /**
   * Always loads the plan again, so the page doesn't offer an action that is already done, even if its answer was lost.
   */
  private async act(step: () => Promise<unknown>): Promise<boolean> {
    const isDone = await this.acting.run(() => step().finally(() => this.bus.publish(tripsChanged)));
    void this.tripInit();
    return isDone;
  }
}
