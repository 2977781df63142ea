import { Component, DestroyRef, inject, viewChild } from '@angular/core';
import { Navigation, type PageHandle, PagePlace, PageStack, Tap, fetchAhead } from '@app/navigation';
import { PhoneShell } from '@app/platform/phone-shell';
import { hideTabs, showTabs } from '@app/services/frame-topics';
import { PageBase } from '@app/services/page-base';
import { tripsChanged } from '@app/services/trip-topics';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { EApproveChannel } from '@models/approval/approval.enums';
import { approveDetailPage, approvePendingPage } from '@pages/approval/pages';
import { tabIndexPage } from '@pages/home/pages';
import { showList } from '@pages/trip/blocks';
import { LoadedRecord } from '@shared/loaded-record';
import { scrollTime } from '@shared/motion';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import {
  type SubmittedResult,
  approveSuccessPage,
  approveUserPage,
  editDestinationPage,
  noBudgetPage,
  selectCityPage,
  selectCostcenterPage,
  selectProjectPage,
  selectTravellerPage,
} from '../pages';
import {
  type FeeCollector,
  type TripDefine,
  isSameTrip,
  mostDestinations,
  newDestination,
  routeText,
} from '../trip-define';
import { DestinationEntryComponent } from './destination-entry.component';
import { PayerChoice } from './payer-choice';
import { hasRoute } from './trip-checks';
import { TripForm } from './trip-form';
import { TripLocks } from './trip-locks';
import { TripSubmission, tripSubmitted } from './trip-submission';

const mostAvatars = 6;

/** The form to apply for a trip or to modify an approved one. */
@Component({
  imports: [
    AvatarComponent,
    DestinationEntryComponent,
    IonContent,
    IonFooter,
    IonToggle,
    PageStateComponent,
    TitleBarComponent,
  ],
  providers: [PayerChoice, TripForm, TripSubmission],
  templateUrl: './create.page.html',
  styleUrl: './create.page.scss',
})
export class CreatePage extends PageBase {
  protected readonly form = inject(TripForm);
  protected readonly payer = this.form.payer;
  protected readonly locks = new TripLocks(this.form);
  protected readonly prepared = new LoadedRecord(() => this.form.initiate());
  protected readonly submitting = new Tap({
    overlay: '提交中',
    outcome: { at: '我的申请', open: () => this.showRequests() },
  });
  protected readonly routeText = routeText;

  private readonly submission = inject(TripSubmission);
  private readonly dialogs = inject(ModalDlgService);
  private readonly msgbox = inject(MsgboxService);
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);
  private readonly navigation = inject(Navigation);
  private readonly content = viewChild.required(IonContent);
  /**
   * Pending until the new payer's approver and cost centre are found. Actions that need the payer wait for this
   * promise.
   */
  private payerSettled?: Promise<boolean>;
  /** The payer that the user has just chosen, shown until `trip` is updated. */
  protected newPayer?: FeeCollector;
  private readonly changingPayer = new Tap({ keepsPageUsable: true });
  private readonly settling = new Tap({ overlay: '' });
  private readonly takingUp = new Tap();

  constructor() {
    super();
    const stop = inject(PhoneShell).onKeyboard((isOpen) => this.bus.publish(isOpen ? hideTabs : showTabs));
    const life = inject(DestroyRef);
    life.onDestroy(stop);
    this.bus.subscribe(tripSubmitted, (trip) => this.withdraw(trip), life);
    fetchAhead(approveSuccessPage);
  }

  pageWillEnter(): void {
    // `restart()` replaces `trip`, so cancel a change of the payer that still runs for the old `trip`.
    this.newPayer = undefined;
    void this.prepared.restart();
  }

  pageWillLeave(how: 'covered' | 'popped'): void {
    if (how === 'covered') this.form.keep();
    else this.form.destoryModfiyTripFlag();
  }

  protected get trip(): TripDefine {
    return this.form.trip;
  }

  protected get avatars() {
    return this.form.travellersList.slice(0, mostAvatars);
  }

  protected get asksForApprover(): boolean {
    return !!this.trip.feeCollected && !this.payer.companyHasApprovalProcess;
  }

  protected get canChooseApprover(): boolean {
    return !this.trip.approveUser || !(this.locks.approver || this.payer.isApproverFixed);
  }

  protected get canAddDestination(): boolean {
    return this.trip.destinationList.length < mostDestinations;
  }

  protected get offersHistory(): boolean {
    const { form, trip } = this;
    return !!form.history.length && !form.isModifiedTripPlan && !trip.origin && !trip.destinationList.length;
  }

  protected get offersSubmit(): boolean {
    return this.prepared.state === 'filled' && hasRoute(this.trip);
  }

  protected async selectProject(): Promise<void> {
    if (this.locks.payer) return;
    await this.settled();
    const chosen = await this.pick(selectProjectPage, { selected: this.trip.feeCollected });
    if (!chosen) return;
    this.newPayer = chosen.value;
    const isWanted = () => this.newPayer === chosen.value;
    this.payerSettled = this.changingPayer
      .run(() => this.payer.choosePayer(this.trip, chosen, isWanted))
      .finally(() => (this.newPayer = this.payerSettled = undefined));
  }

  protected async selectApproveUser(): Promise<void> {
    await this.settled();
    if (!this.asksForApprover || !this.canChooseApprover) return;
    const approver = await this.pick(approveUserPage, { user: this.trip.approveUser });
    if (approver) this.payer.chooseApprover(this.trip, approver);
  }

  protected async selectCostCenter(): Promise<void> {
    await this.settled();
    const { feeCollected, feeCollectedType: costCenterType, newCostCenter } = this.trip;
    if (!feeCollected) return this.msgbox.log('请选择部门或者项目');
    const chosen = await this.pick(selectCostcenterPage, {
      costCenterId: feeCollected.id,
      costCenterType,
      newCostCenter,
    });
    if (chosen) this.payer.chooseCostCenter(this.trip, chosen.newCostCenter);
  }

  protected async selectTraveller(): Promise<void> {
    if (this.locks.tripBegun) return;
    await this.settled();
    const { feeCollected, feeCollectedType: type } = this.trip;
    const ids = await this.pick(selectTravellerPage, { travellersIds: this.form.travellersIds, feeCollected, type });
    if (ids) await this.form.setTravellers(ids);
  }

  protected async useHistory(entry: TripDefine): Promise<void> {
    await this.settled();
    await this.takingUp.run(() => this.form.useHistory(entry));
  }

  protected async selectOriginCity(): Promise<void> {
    if (this.locks.origin) return;
    const city = await this.pick(selectCityPage, { title: '出发地选择', val: this.trip.origin });
    if (city) this.trip.origin = this.trip.goBackPlace = city;
  }

  protected async selectBackCity(): Promise<void> {
    if (!this.trip.round) return;
    const city = await this.pick(selectCityPage, { title: '返回地选择', val: this.trip.origin });
    if (city) this.trip.goBackPlace = city;
  }

  protected BackPlaceChange(round: boolean): void {
    this.trip.round = round;
    if (round) this.trip.goBackPlace = this.trip.origin;
  }

  protected async selectDestinationCity(): Promise<void> {
    if (!this.canAddDestination) return this.msgbox.log('最多添加三个目的地');
    const city = await this.pick(selectCityPage, { title: '目的地选择' });
    const stays = this.trip.destinationList;
    if (city && this.canAddDestination) stays.push(newDestination(city, stays[stays.length - 1]));
    await this.content().scrollToPoint(0, 350, scrollTime());
  }

  protected enterEdit(): void {
    this.overlays.modal(editDestinationPage, { trip: this.trip });
  }

  protected nextStep(): Promise<boolean> {
    const { isModifiedTripPlan } = this.form;
    return this.submitting.run(async () => {
      const tell = (approveId: string) => this.showSubmitted(approveId, isModifiedTripPlan);
      const outcome = await this.submission.submit(this.payerSettled, tell);
      if (outcome.end === 'submitted') return true;
      if (outcome.end === 'stopped') {
        for (const message of outcome.messages) this.msgbox.log(message);
        return false;
      }
      const told = this.overlays.modal(noBudgetPage, { approveId: outcome.approveId, isModifiedTripPlan });
      // The modal doesn't open if the user has left the page, so a toast shows the failure.
      if (!(await told.opened)) this.msgbox.log('提交失败，行程无法生成预算');
      return false;
    });
  }

  /** Empties the form if the server accepts its trip after a timeout, so the user can't submit the trip twice. */
  private withdraw(trip: TripDefine): void {
    if (!this.submitting.busy && isSameTrip(trip, this.trip)) this.form.resetTrip();
  }

  private async settled(): Promise<void> {
    if (this.payerSettled) await this.settling.run(() => this.payerSettled);
  }

  /** Replaces the form with the list of requests, because the user must not submit the same trip twice. */
  private async showRequests(): Promise<void> {
    await showList(this.stack, approvePendingPage);
    await this.stack.remove(this.place.index);
  }

  /** Resolves when the success page covers the form, or when the list of requests has replaced the form. */
  private async showSubmitted(approveId: string, isModifiedTripPlan: boolean): Promise<void> {
    this.bus.publish(tripsChanged);
    const isApproved = this.form.currentStaff.company?.oa === EApproveChannel.AUTO;
    const news = this.overlays.modal(approveSuccessPage, { approveId, isModifiedTripPlan, isApproved });
    void news.closed.then(({ data }) => this.goOn(data));
    if (await news.opened) return;
    this.msgbox.log('提交成功');
    await this.showRequests();
  }

  private async goOn(way?: SubmittedResult): Promise<void> {
    if (way?.target === 'Approve') await this.place.giveWayTo(approveDetailPage, way.params);
    else if (way) await this.navigation.rootStack.setRoot(tabIndexPage);
  }

  private pick<P extends object, R>(page: PageHandle<P, R>, params: P): Promise<R | undefined> {
    return this.dialogs.createDialog({ page, scope: params as never });
  }
}
