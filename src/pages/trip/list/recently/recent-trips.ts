import { DestroyRef, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { succeeded } from '@api/http/host-api';
import { tripsChanged } from '@app/services/trip-topics';
import { Staff } from '@models/staff/staff';
import { errorText } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { type LoadState } from '@shared/load-state';
import { LoadedRecord } from '@shared/loaded-record';
import { identityChanged } from '@shared/login-topics';
import { type ListPage } from '@shared/paged-list';
import { atSecondTry } from '@shared/patience';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { RecentTripsService } from './recent-trips.service';
import { type TripCard, contactArrAndSort } from './trip-card';

/** The cards of the trips tab, and the user's way of taking some off it. Make it where `inject` works. */
export class RecentTrips {
  /** Delete mode. */
  isShowDel = false;
  /** By the ids of trips, whether a recommended solution was taken. What could not be asked is missing. */
  readonly adopted = new Map<string, boolean>();

  private readonly service = inject(RecentTripsService);
  private readonly msgbox = inject(MsgboxService);
  private delList: TripCard[] = [];

  private readonly staff = new LoadedRecord(async () => (await Staff.getCurrent()) ?? Promise.reject(ERR.NEED_LOGIN()));
  private readonly hideList = new LoadedRecord(() => this.service.checkDisplay());
  private readonly requests = this.group((staff) => this.service.getWAIT_APPROVE(staff), errorText);
  private readonly toBook = this.group(
    async (staff) => {
      const page = await this.service.getWAIT_Order(staff);
      // Before the cards are shown: they ask for what is booked then, and a browser sends few requests at a time.
      for (const { record } of page.items) atSecondTry(() => this.askForAdopted(record.id)).catch(console.error);
      return page;
    },
    (error) => (error as { msg?: string } | undefined)?.msg || '商品列表获取失败',
  );
  private readonly toUpload = this.group((staff) => this.service.getWAIT_UPLOAD(staff), errorText);
  private readonly groups = [this.requests, this.toBook, this.toUpload];

  constructor() {
    const [bus, owner] = [inject(EventBus), inject(DestroyRef)];
    const restart = () => this.staff.value && this.groups.forEach((group) => void group.restart());
    const forget = () => [this.staff, this.hideList, ...this.groups].forEach((each) => each.forget());
    bus.subscribe(tripsChanged, restart, owner);
    bus.subscribe(identityChanged, forget, owner);
  }

  /** None before every group is there: a card that came later would push the others away from under the finger. */
  get recentlyList(): TripCard[] {
    if (this.groups.some(({ state }) => state === 'loading')) return [];
    const isHidden = ({ key }: TripCard) =>
      !!this.hideList.value?.[key] || this.delList.some((card) => card.key === key);
    return contactArrAndSort(
      this.groups.map(({ value }) => value?.items),
      isHidden,
    );
  }

  get error(): unknown {
    const hasGaps = this.groups.some(({ value }) => value?.gaps?.length);
    return [this.staff, ...this.groups].find(({ error }) => error)?.error ?? (hasGaps ? new Error() : undefined);
  }

  /** For a list without cards. It is called empty only when every group has said so. */
  get state(): LoadState {
    if (this.staff.error) return 'failed';
    if (this.groups.some(({ state }) => state === 'loading')) return 'loading';
    return this.error ? 'failed' : 'empty';
  }

  /** What the list shows stays until then. */
  async initPage(): Promise<void> {
    this.delList = [];
    await this.staff.reload();
    if (this.staff.error) return;
    await Promise.all([this.hideList, ...this.groups].map((each) => each.reload()));
  }

  del(): void {
    this.isShowDel = true;
  }

  /** Takes a card off the screen, for good once that is confirmed. */
  deleteInfo(card: TripCard): void {
    this.delList.push(card);
  }

  cancelDel(): void {
    this.isShowDel = false;
    this.delList = [];
  }

  /** Delete mode goes on unless at least one card could be hidden. The others then come back, and the user hears why. */
  async sureDel(): Promise<void> {
    const hidden = await Promise.allSettled(this.delList.map((card) => this.service.hideItem(this.staff.value!, card)));
    if (hidden.some(({ status }) => status === 'fulfilled')) {
      await this.hideList.reload();
      this.cancelDel();
    }
    const failure = hidden.find((each) => each.status === 'rejected');
    if (failure) throw failure.reason;
  }

  private group(
    load: (staff: Staff) => Promise<ListPage<TripCard>>,
    textOf: (error: unknown) => string,
  ): LoadedRecord<ListPage<TripCard>> {
    return new LoadedRecord(() => load(this.staff.value!), { failed: (error) => this.msgbox.log(textOf(error)) });
  }

  private async askForAdopted(tripId: string): Promise<void> {
    const reply = await this.service.getAdoptedSolution(tripId);
    if (!succeeded(reply)) this.msgbox.log(errorText(reply.msg || reply.err));
    else this.adopted.set(tripId, !!reply.data?.length);
  }
}
