import { Injectable } from '@angular/core';
import { type JourneyKind } from '@shared/booking-kinds';
import { ETrainSeatTypeText } from '../../core/booking.enums';
import {
  type FilterKey,
  type TrafficFilterPolicy,
  type TrafficTravelPolicy,
  filterNames,
  limitOf,
  noLimitValue,
} from '../../core/results/filter-policy';

/** The filters whose options come from the search results, such as the airlines. */
const namedFilters: Record<JourneyKind, readonly ('airCompany' | 'startStation' | 'destinationStation')[]> = {
  plane: ['airCompany'],
  train: ['startStation', 'destinationStation'],
};

/** The parameters of the filter page, which offers the airlines and stations that occur in the search results. */
export interface FilterRequest {
  filterType: JourneyKind;
  filterPolicy?: TrafficFilterPolicy;
  travelPolicy?: TrafficTravelPolicy;
  airCompany: readonly string[];
  startStation: readonly string[];
  destinationStation: readonly string[];
  airList?: readonly unknown[];
  trainFlag?: boolean;
}

export interface TrafficFilterOption {
  id: string;
  name: string;
  /** Whether the user has chosen this option. */
  flag: boolean;
}

export class TrafficFilterGroup {
  noLimit = true;

  constructor(
    readonly key: FilterKey,
    readonly title: string,
    readonly icon: string,
    public options: TrafficFilterOption[] = [],
    readonly isHidden = false,
  ) {}

  get values(): string[] {
    return this.noLimit ? [noLimitValue] : this.options.filter(({ flag }) => flag).map(({ id }) => id);
  }

  choseLimit(): void {
    this.noLimit = true;
    for (const option of this.options) option.flag = false;
  }

  /** If the user chooses all options or none, the filter hides nothing. */
  choseOption(option: TrafficFilterOption): void {
    option.flag = !option.flag;
    if (this.options.every(({ flag }) => flag === option.flag)) this.choseLimit();
    else this.noLimit = false;
  }

  /** Values of `policy` that have no option are ignored. */
  initFilter(policy: TrafficFilterPolicy | undefined): void {
    const limit = limitOf(policy, this.key);
    for (const option of this.options) option.flag = !!limit?.includes(option.id);
    this.noLimit = !this.options.some(({ flag }) => flag);
  }
}

const timesOfDay = ['00:00-05:59', '06:00-11:59', '12:00-17:59', '18:00-23:59'];
const cabins = { 2: '经济舱', 3: '头等舱', 4: '商务舱', 5: '高端经济舱' };

/**
 * The modal returns the filters for flights and trains together. So the airlines that the user chose for flights must
 * stay in memory while the user filters trains.
 */
@Injectable({ providedIn: 'root' })
export class FilterGroups {
  private readonly groups: Record<FilterKey, TrafficFilterGroup> = {
    trainSeat: new TrafficFilterGroup('trainSeat', '座席类型', 'icon-train', optionsByCode(ETrainSeatTypeText)),
    trainTime: new TrafficFilterGroup('trainTime', '出发时间', 'icon-clock', getOptions(timesOfDay)),
    startStation: new TrafficFilterGroup('startStation', '出发车站', 'icon-location'),
    destinationStation: new TrafficFilterGroup('destinationStation', '到达车站', 'icon-location'),
    // The cabin filter is hidden, because the lists of flights can't be filtered by cabin.
    cabin: new TrafficFilterGroup('cabin', '舱位', 'icon-level-line', optionsByCode(cabins), true),
    share: new TrafficFilterGroup('share', '航班类型', 'icon-traffic', optionsByCode({ 2: '直飞', 3: '非共享航班' })),
    planeTime: new TrafficFilterGroup('planeTime', '起飞时间', 'icon-clock', getOptions(timesOfDay)),
    airCompany: new TrafficFilterGroup('airCompany', '航空公司', 'icon-plane'),
  };
  private readonly all = Object.values(filterNames)
    .flat()
    .map((key) => this.groups[key]);

  /** Returns the groups that the modal shows. */
  init(request: FilterRequest): TrafficFilterGroup[] {
    const { filterType, filterPolicy } = request;
    for (const key of namedFilters[filterType]) this.groups[key].options = getOptions(request[key]);
    for (const group of this.all) group.initFilter(filterPolicy);
    return filterNames[filterType].map((key) => this.groups[key]).filter(({ isHidden }) => !isHidden);
  }

  returnFilterData(): Record<FilterKey, string[]> {
    return Object.fromEntries(this.all.map(({ key, values }) => [key, values])) as Record<FilterKey, string[]>;
  }
}

function getOptions(names: readonly string[] = []): TrafficFilterOption[] {
  return names.map((name) => ({ id: name, name, flag: false }));
}

function optionsByCode(names: object): TrafficFilterOption[] {
  return Object.entries(names).map(([id, name]) => ({ id, name, flag: false }));
}
