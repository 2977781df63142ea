import { DestroyRef, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { succeeded } from '@api/http/host-api';
import { CityService } from '@app/services/city.service';
import { tripsChanged } from '@app/services/trip-topics';
import { Staff } from '@models/staff/staff';
import { type TripPlan } from '@models/trip/trip-plan';
import { asList } from '@shared/as-record';
import { errorText } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { type LoadState } from '@shared/load-state';
import { LoadedRecord } from '@shared/loaded-record';
import { identityChanged } from '@shared/login-topics';
import { type ListPage } from '@shared/paged-list';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { type PrefetchedOrders, TripOrdersService } from '../trip-order/trip-orders.service';
import { RecentTripsService } from './recent-trips.service';
import { type TripCard, contactArrAndSort } from './trip-card';

/** The number of cards that fill a screen. */
const firstCards = 3;

/** The cities whose names and time zones a card needs. */
const citiesOf = (record: TripCard['record']) => [
  (record as TripPlan).deptCityCode,
  ...asList<string>(record.arrivalCityCodes),
];

/** The cards of the trips tab, which the user can hide. Needs an injection context. */
export class RecentTrips {
  /** Whether the user is choosing cards to hide. */
  isShowDel = false;
  /** By trip id, whether the user has accepted a recommended travel plan. No entry if the request failed. */
  readonly adopted = new Map<string, boolean>();
  readonly prefetchedOrders: PrefetchedOrders = new Map();

  private readonly service = inject(RecentTripsService);
  private readonly orders = inject(TripOrdersService);
  private readonly cities = inject(CityService);
  private readonly msgbox = inject(MsgboxService);
  private delList: TripCard[] = [];
  /** Whether the cards load because the user has opened the page. Otherwise, a failure shows no toast. */
  private isAsked = false;

  private readonly staff = new LoadedRecord(async () => (await Staff.getCurrent()) ?? Promise.reject(ERR.NEED_LOGIN()));
  private readonly hideList = new LoadedRecord(() => this.service.checkDisplay());
  private readonly requests = this.group((staff) => this.service.getWAIT_APPROVE(staff), errorText);
  private readonly toBook = this.group(
    async (staff) => this.prefetchOrders(await this.service.getWAIT_Order(staff)),
    (error) => (error as { msg?: string } | undefined)?.msg || '商品列表获取失败',
  );
  private readonly toUpload = this.group((staff) => this.service.getWAIT_UPLOAD(staff), errorText);
  private readonly groups = [this.requests, this.toBook, this.toUpload];

  constructor() {
    const [bus, owner] = [inject(EventBus), inject(DestroyRef)];
    const restart = () => {
      this.isAsked = false;
      if (this.staff.value) this.groups.forEach((group) => void group.restart());
    };
    const forget = () => {
      [this.staff, this.hideList, ...this.groups].forEach((each) => each.forget());
      this.prefetchedOrders.clear();
    };
    bus.subscribe(tripsChanged, restart, owner);
    bus.subscribe(identityChanged, forget, owner);
  }

  /**
   * Empty until each of the `groups` has loaded or failed. A card that appears late could move another one just before
   * the user taps it.
   */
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

  /** The state to show if there are no cards. */
  get state(): LoadState {
    if (this.staff.error) return 'failed';
    if (this.groups.some(({ state }) => state === 'loading')) return 'loading';
    return this.error ? 'failed' : 'empty';
  }

  /** Loads all cards again. Meanwhile, the old cards stay visible. */
  async initPage(): Promise<void> {
    this.delList = [];
    this.isAsked = true;
    this.prefetchedOrders.clear();
    await this.staff.reload();
    if (this.staff.error) return;
    await Promise.all([this.hideList, ...this.groups].map((each) => each.reload()));
  }

  async retry(): Promise<void> {
    if (this.staff.error) return this.initPage();
    const missing = this.groups.filter(({ value, error }) => error || value?.gaps?.length);
    await Promise.all(missing.map((group) => group.retry()));
  }

  del(): void {
    this.isShowDel = true;
  }

  /** Removes a card from the screen. The server hides it only after a tap on 确认. */
  deleteInfo(card: TripCard): void {
    this.delList.push(card);
  }

  cancelDel(): void {
    this.isShowDel = false;
    this.delList = [];
  }

  /**
   * Hides the removed cards on the server. If only some can be hidden, the others come back, and the first error is
   * thrown.
   */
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
    const loadWithCities = async () => {
      const page = await load(this.staff.value!);
      void this.cities.prepare(page.items.flatMap(({ record }) => citiesOf(record)));
      return page;
    };
    return new LoadedRecord(loadWithCities, { failed: (error) => this.isAsked && this.msgbox.log(textOf(error)) });
  }

  /**
   * Requests the bookings of the first trips early, because no card appears until all lists on the page are loaded.
   * Other requests come later, because browsers send only a few at once.
   */
  private prefetchOrders(page: ListPage<TripCard>): ListPage<TripCard> {
    const shown = new Set(this.recentlyList.map(({ record }) => record.id));
    const ids = contactArrAndSort([page.items], () => false).map(({ record }) => record.id);
    for (const id of ids.slice(0, firstCards).filter((each) => !shown.has(each))) {
      const orders = this.orders.ordersOf(id);
      // The card itself shows this failure.
      orders.catch(() => {});
      this.prefetchedOrders.set(id, orders);
    }
    setTimeout(() => ids.forEach((id) => void this.askForAdopted(id)));
    return page;
  }

  /** A failure is only logged. The card then has no button for recommendations. */
  private async askForAdopted(tripId: string): Promise<void> {
    try {
      const reply = await this.service.getAdoptedSolution(tripId);
      if (!succeeded(reply)) throw reply;
      this.adopted.set(tripId, !!reply.data?.length);
    } catch (error) {
      console.error(error);
      this.adopted.delete(tripId);
    }
  }
}
