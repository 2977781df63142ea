import { DestroyRef, inject } from '@angular/core';
import { type Time, formatDate } from '@shared/dates';
import { EventBus } from '@shared/event-bus';
import { latest } from '@shared/latest';
import { type LoadState } from '@shared/load-state';
import { LoadedRecord } from '@shared/loaded-record';
import { PagedList, numberedPages } from '@shared/paged-list';
import { offerRefused } from '../offer-topics';
import { type TrafficFilterPolicy } from './filter-policy';

const pageSize = 10;

/** The sort orders of a list of flights or trains, all ascending. `DURATION` is 0, so `if (sort)` would skip it. */
export enum ETrafficSort {
  DURATION = 0,
  DEPARTURE = 1,
  ARRIVAL = 2,
  PRICE = 3,
}

/** The server sends all flights or trains of a search at once. The app filters, sorts and pages them. */
export abstract class TrafficResults<Item> {
  sortSelected = ETrafficSort.DEPARTURE;
  filterPolicy: TrafficFilterPolicy = {};
  /** The filtered and sorted rows. */
  readonly list = new PagedList<Item>(() =>
    numberedPages(
      async (page) => this.filterList.slice((page - 1) * pageSize, page * pageSize),
      (_, count) => count < this.filterList.length,
    ),
  );

  private readonly totalData = new LoadedRecord(() => this.find());
  private readonly turn = latest();
  private filterList: Item[] = [];

  protected abstract readonly sortKeys: Record<ETrafficSort, (item: Item) => number>;
  protected abstract find(): Promise<Item[]>;
  /** Must return a new array, because `sortList` sorts this array in place. */
  protected abstract filter(all: readonly Item[]): Item[];

  get isLoading(): boolean {
    return this.totalData.loading;
  }

  constructor() {
    const searchAgain = () => this.totalData.value && this.search();
    inject(EventBus).subscribe(offerRefused, searchAgain, inject(DestroyRef));
  }

  /** The input for `<search-state>`. */
  get state(): LoadState {
    const { state } = this.totalData;
    return state === 'filled' && !this.filterList.length ? 'empty' : state;
  }

  /** Never rejects. If two searches overlap, the newer one counts. */
  async search(): Promise<void> {
    const show = () => this.changeFilterData(this.filterPolicy);
    const load = () => Promise.all([this.totalData.restart(), show()]);
    // A slow older search may end after a newer one. Then it must not take the user back to the first page.
    if (await this.turn(load, () => {})) await show();
  }

  /** Returns to the first page of the list, as `sortList` does. */
  changeFilterData(policy: TrafficFilterPolicy): Promise<void> {
    this.filterPolicy = policy;
    this.filterList = this.filter(this.totalData.value ?? []);
    return this.sortList(this.sortSelected);
  }

  sortList(sort: ETrafficSort): Promise<void> {
    this.sortSelected = sort;
    const key = this.sortKeys[sort];
    this.filterList.sort((a, b) => key(a) - key(b));
    return this.list.reload();
  }
}

/** A range such as "06:00-12:00" includes both ends. */
export function isWithin(time: Time, ranges: readonly string[]): boolean {
  const minute = minuteOfDay(formatDate(time, 'HH:mm'));
  return ranges.some((range) => {
    const [first, last] = range.split('-').map(minuteOfDay);
    return first <= minute && minute <= last;
  });
}

function minuteOfDay(clock: string): number {
  const [hours, minutes] = clock.split(':').map(Number);
  return hours * 60 + minutes;
}
