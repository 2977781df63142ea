import { inject } from '@angular/core';
import { type JourneyKind } from '@shared/booking-kinds';
import { type LoadState } from '@shared/load-state';
import { LoadedRecord } from '@shared/loaded-record';
import { type BookingSearch, type BookingSearchParams, queryOf } from '../../core/booking-search';
import { ConfigService } from '../../core/config.service';
import { type TrafficFilterPolicy } from '../../core/results/filter-policy';
import { type ETrafficSort } from '../../core/results/traffic-results';
import { PlaneResults } from '../../flight';
import { TrainResults } from '../../train';
import { type TripSegment, segmentOf } from './trip-segment';

/**
 * Searches flights and trains for one journey. The page shows one of the two lists. Create this object in an injection
 * context.
 */
export class TrafficSearch {
  trafficType: JourneyKind = 'plane';
  /** A copy, because `params` must keep the planned day when the user picks another day. */
  searchObj: BookingSearch;
  readonly plane = new PlaneResults(() => queryOf(this.searchObj));
  readonly train = new TrainResults(() => queryOf(this.searchObj));

  private readonly config = inject(ConfigService);
  private readonly start = new LoadedRecord(() => segmentOf(this.params, this.config));
  /** The lists that were already requested for the chosen travel day. */
  private readonly asked = new Set<JourneyKind>();

  constructor(private readonly params: BookingSearchParams) {
    this.searchObj = { ...params.searchObj };
  }

  get segment(): TripSegment | undefined {
    return this.start.value;
  }

  get active(): PlaneResults | TrainResults {
    return this[this.trafficType];
  }

  get isLoading(): boolean {
    return this.start.loading || this.active.isLoading;
  }

  get state(): LoadState {
    return this.segment ? this.active.state : this.start.state;
  }

  /** Loads the list on the screen, unless `segment` can't be loaded. Never rejects. */
  async load(): Promise<void> {
    if (!this.segment) await this.start.reload();
    if (!this.segment) return;
    this.asked.add(this.trafficType);
    await this.active.search();
  }

  async changeType(type: JourneyKind): Promise<void> {
    this.trafficType = type;
    if (!this.asked.has(type)) await this.load();
  }

  changeDate(date: string): Promise<void> {
    this.searchObj = { ...this.searchObj, date };
    this.asked.clear();
    return this.load();
  }

  async sortList(sort: ETrafficSort): Promise<void> {
    await Promise.all([this.plane.sortList(sort), this.train.sortList(sort)]);
  }

  /** Filters the list on the screen. The other list uses the new filters when it is searched again. */
  async changeFilterData(policy: TrafficFilterPolicy): Promise<void> {
    this.plane.filterPolicy = this.train.filterPolicy = policy;
    await this.active.changeFilterData(policy);
    await this.sortList(this.active.sortSelected);
  }
}
