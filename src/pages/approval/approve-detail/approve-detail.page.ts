import { Component, DestroyRef, inject } from '@angular/core';
import { EModifyStatus } from '@api/model/enums';
import { ServerEvents } from '@api/rpc/server-events';
import { PagePlace, PageStack, Tap, pageParams } from '@app/navigation';
import { tripApproveNumberChanged } from '@app/services/approval-topics';
import { PageBase } from '@app/services/page-base';
import { tripsChanged } from '@app/services/trip-topics';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { EApproveStatus } from '@models/approval/approval.enums';
import { type Approve } from '@models/approval/approve';
import { type TripApprove } from '@models/approval/trip-approve';
import { EPageType, EPlanStatus, ToBudegtPage } from '@models/trip/trip.enums';
import { TripDraftService } from '@pages/trip/application';
import { createPage } from '@pages/trip/application/pages';
import { TaDetailComponent, TaHeaderComponent, newTripApproveChanged, showList } from '@pages/trip/blocks';
import { budgetDetailPage, modifiedListPage, tripListDetailPage } from '@pages/trip/detail/pages';
import { isBeforeToday } from '@shared/dates';
import { topic } from '@shared/event-bus';
import { LoadedRecord } from '@shared/loaded-record';
import { runToEnd } from '@shared/work';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CallCustomServiceComponent } from '@widgets/call-service/call-custom-service.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { ApprovalPrompts } from '../approval-prompts.service';
import { ApprovalService } from '../approval.service';
import {
  ETypePage,
  approveDetailPage,
  approveListPage,
  approvePendingPage,
  approveProgressPage,
  rejectReasonPage,
} from '../pages';
import { ProgressLinePage } from '../progress/progress-line.component';
import { LiveBudget } from './live-budget';
import { type Action, type Operation, actionsOf, canRollBack, isOverdue, opensPage } from './request-actions';
import { type ShownRequest, hasLiveBudget, isUnreadRejection, loadRequest } from './shown-request';

const stamps: Partial<Record<EApproveStatus, string>> = {
  [EApproveStatus.PASS]: 'icon-pass',
  [EApproveStatus.CANCEL]: 'icon-revoke',
  [EApproveStatus.REJECT]: 'icon-reject',
};

/** Sent by the server. */
const requestChanged = (id: string) => topic(`modelUpdated:TripApprove:${id}`);

/** The approver decides here on a request. The applicant can withdraw it or submit it again. */
@Component({
  selector: 'app-approve-detail',
  imports: [
    AmountPipe,
    CallCustomServiceComponent,
    IonContent,
    IonFooter,
    PageStateComponent,
    ProgressLinePage,
    TaDetailComponent,
    TaHeaderComponent,
    TitleBarComponent,
  ],
  templateUrl: './approve-detail.page.html',
  styleUrl: './approve-detail.page.scss',
})
export class ApproveDetailPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);
  private readonly approvals = inject(ApprovalService);
  private readonly prompts = inject(ApprovalPrompts);
  private readonly drafts = inject(TripDraftService);
  private readonly msgbox = inject(MsgboxService);
  private readonly params = pageParams(approveDetailPage);
  private readonly opening = new Tap();
  private readonly approveId = this.params.approveId;

  protected readonly titleId = Number(this.params.titleId);
  protected readonly detailTitle = this.titleId === ETypePage.ApprovePageType ? '申请详情' : '请示详情';
  protected readonly isApproverView = this.titleId === ETypePage.TripApprovePageType;
  protected readonly request = new LoadedRecord<ShownRequest>((arrived) =>
    loadRequest(this.approvals, this.approveId, this.isApproverView, arrived),
  );
  protected readonly budget = new LiveBudget(this.approveId, () => this.showNewBudget());
  /** Busy from the tap on a button until its dialog and its action end, so a double tap opens only one dialog. */
  protected readonly starting = new Tap();
  /** After a decision, the tapped button is gone, so an overlay shows that the next approval request is opening. */
  private readonly turning = new Tap({ overlay: '' });
  private readonly acting = new Tap({
    overlay: '处理中',
    outcome: this.isApproverView
      ? { at: '待我审批', open: () => showList(this.stack, approveListPage) }
      : { at: '我的申请', open: () => showList(this.stack, approvePendingPage) },
  });
  protected readonly states = EApproveStatus;
  protected readonly stamps = stamps;
  protected readonly canRollBack = canRollBack;
  protected readonly isOverdue = isOverdue;
  protected readonly hasLiveBudget = hasLiveBudget;
  /**
   * The request's status before the user's last action. An external approval system may report the action late, so the
   * reloaded request may still have this status. The action's buttons then stay hidden until the user enters the page
   * again.
   */
  private handledStatus?: EApproveStatus;

  constructor() {
    super();
    const look = () => void (this.acting.busy || this.lookAgain());
    inject(ServerEvents).listen(requestChanged(this.approveId), look, inject(DestroyRef));
    reloadOnReturn(look);
  }

  pageWillEnter(): void {
    void this.getApprove();
  }

  protected async getApprove(load = this.request.reload()): Promise<void> {
    this.handledStatus = undefined;
    await load;
    const { value, loading, error } = this.request;
    if (!value || loading || error) return;
    if (isUnreadRejection(value)) this.approvals.markRead(value.tripApprove).catch(console.error);
    // While a decision is being sent, the budget stays as the approver saw it.
    if (!this.acting.busy) this.budget.follow(value);
  }

  /** Somebody else may have decided on the request or withdrawn it. */
  private async lookAgain(): Promise<void> {
    await this.request.reload();
    if (this.request.value?.standing.status !== EApproveStatus.WAIT_APPROVE) this.budget.markFinal();
  }

  protected actionsFor({ standing }: ShownRequest): Action[] {
    const decided = { isHasPermissionApprove: false, isHasApprove: true };
    return actionsOf(standing.status === this.handledStatus ? { ...standing, ...decided } : standing);
  }

  protected start(operation: Operation, request: TripApprove): void {
    const go = () => this[operation](request);
    void (opensPage(operation) ? this.opening.open(go) : this.starting.run(go));
  }

  private async confirmButton(request: TripApprove): Promise<void> {
    const choice = this.prompts.confirmPass();
    void this.getApprove();
    if (!(await choice)) return;
    if (await this.act(request, () => this.approvals.pass(request))) await this.continueToApprove('审批通过');
  }

  private async rejectApprove(request: TripApprove): Promise<void> {
    let decision: Promise<boolean> | undefined;
    const reject = (reason: string, isListed: boolean) =>
      (decision = this.act(request, async () => {
        await this.approvals.reject(request, reason);
        if (isListed) this.bus.publish(tripApproveNumberChanged);
      }));
    await this.overlays.modal(
      rejectReasonPage,
      { reject },
      { cover: 'sheet', height: 'calc(18rem + var(--cf-safe-bottom))' },
    ).closed;
    if (await decision) await this.continueToApprove('审批驳回');
  }

  private async continueToApprove(title: string): Promise<void> {
    const waitApproveNumber = await this.approvals.getWaitApproveNumber().catch(() => 0);
    if (!waitApproveNumber || !(await this.prompts.confirmNext(title, waitApproveNumber))) return;
    await this.turning.run(async () => {
      const next = await this.approvals.nextWaiting();
      if (next) await this.openRequest(next.id);
      else this.msgbox.log('没有等待您审批的行程了');
    });
  }

  private async cancelTripApprove(request: TripApprove): Promise<void> {
    const reason = await this.prompts.withdrawalReason();
    if (reason && (await this.act(request, () => this.approvals.withdraw(request, reason))))
      this.msgbox.log('撤销成功');
  }

  private async cancelTripPlan(request: TripApprove): Promise<void> {
    const look = () => this.approvals.getTripPlans(request.id);
    const plans = await look();
    const remark = await this.prompts.reasonToCallOff(look, plans);
    const callOff = async () => {
      for (const plan of plans) await plan.cancel({ remark });
    };
    // `runToEnd` cancels all trips even if the user stops waiting, because the button 撤销申请 disappears after the first
    // one.
    if (remark && (await this.act(request, () => runToEnd(callOff)))) this.msgbox.log('撤销成功');
  }

  private async cancelModify(request: TripApprove): Promise<void> {
    if (!(await this.prompts.confirmRollBack())) return;
    let restored: Approve | undefined;
    const rollBack = async () => (restored = await this.approvals.rollBack(request));
    if (!(await this.act(request, rollBack, '撤销失败!'))) return;
    this.msgbox.log('撤销成功!');
    await this.openRequest(restored!.id);
  }

  private async reCommitTripApprove({ oldId }: TripApprove): Promise<void> {
    const query = this.request.value!.query!;
    const [trip] = oldId ? await this.approvals.getTripPlans(oldId) : [];
    if (trip && trip.status !== EPlanStatus.CANCEL && !isBeforeToday(trip.backAt)) {
      if (trip.modifyStatus === EModifyStatus.MODIFIED) throw new Error('该行程已修改，请到新行程操作');
      // The request was to modify this trip. As a new application, it would become a second trip.
      await this.stack.push(createPage, {
        query: { ...query, modifyReason: query.modfiyReason },
        approved: trip.query,
        tripPlanId: trip.id,
        approveId: oldId!,
      });
    } else {
      await this.drafts.saveForResubmit(query);
      await this.stack.push(createPage);
    }
  }

  /** From the applicant's view, the trip's page opens with buttons to book. */
  private checkTrip(): Promise<boolean> {
    const isTripPlanList = this.isApproverView ? undefined : EPageType.PLAN;
    return this.stack.push(tripListDetailPage, { tripId: this.approveId, isTripPlanList });
  }

  private modifyApproveList(): Promise<boolean> {
    return this.stack.push(modifiedListPage, { approveId: this.approveId });
  }

  private approveDetail(): Promise<boolean> {
    return this.overlays.modal(approveProgressPage, { approveId: this.approveId }).opened;
  }

  protected goDetail(): void {
    void this.stack.push(budgetDetailPage, { approveId: this.approveId, toBudegtPage: ToBudegtPage.TripApprove });
  }

  /** Reloads the request even after a failure, because the server may have stored a part of the action. */
  private async act({ status }: TripApprove, step: () => Promise<unknown>, failure?: string): Promise<boolean> {
    const take = () => step().finally(() => this.bus.publish(tripsChanged));
    const isDone = await this.acting.run(take, failure ? { failure } : {});
    if (isDone) {
      this.handledStatus = status;
      this.budget.markFinal();
    }
    void this.request.reload();
    return isDone;
  }

  /** Replaces this page, because each request has its own address. */
  private openRequest(approveId: string): Promise<boolean> {
    return this.place.giveWayTo(approveDetailPage, { ...this.params, approveId });
  }

  private async showNewBudget(): Promise<void> {
    await this.request.reload();
    if (this.request.value) this.bus.publish(newTripApproveChanged, [this.request.value.tripApprove]);
  }
}
