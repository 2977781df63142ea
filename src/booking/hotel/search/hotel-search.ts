import { type Yuan, compareMoney } from '@shared/money';
import { type ListPage, PagedList } from '@shared/paged-list';
import { storedRecord } from '@shared/stored-key';
import { type HotelConditions, type HotelListRequest, type HotelListResult, type HotelSummary } from '../client/hotel';
import { type CheckedFilter, type HotelFilterResult, anyPrice } from '../filter/filter-model';
import {
  type HotelSort,
  type SearchSubject,
  conditionsOf,
  hotelRequest,
  isArea,
  isKeyword,
  recommended,
  sortsFor,
} from './hotel-request';

/** The list's keyword. The filter panel knows nothing of it, so it joins what the panel reports from here. */
export const searchKeyword = storedRecord<CheckedFilter>('searchKeyword', 'company', 'session');

/** In what the searches of list and map differ. */
export interface SearchRules {
  /** What is sent for the conditions that no filter sets. */
  unset: Partial<HotelConditions>;
  /** Areas and the keyword count. */
  takesPlaces: boolean;
  /** For a trip with a landmark, the recommended sort is chosen from the start. */
  presetsSort: boolean;
  /** The hotels stay until others have come. */
  keepsHotels: boolean;
  /** Within a range of prices the dearest hotel comes first. */
  dearestFirst: boolean;
}

export const listRules: SearchRules = {
  unset: {},
  takesPlaces: true,
  presetsSort: true,
  keepsHotels: false,
  dearestFirst: false,
};

export const mapRules: SearchRules = {
  unset: { hotelName: '', hotelBrand: [], bedType: [], star: 0, rating: 0, distance: 0 },
  takesPlaces: false,
  presetsSort: false,
  keepsHotels: true,
  dearestFirst: true,
};

interface HotelSource {
  /** What a request can't be made without. */
  prepare?(): Promise<void>;
  getHotelList(request: HotelListRequest): Promise<HotelListResult>;
  /** For a night. Sorted by distance, the list keeps back the hotels above it. */
  getBudget?(): Promise<Yuan>;
  /** Hears of a load that has failed. */
  failed?(): void;
}

/** On a map, which has no end that could ask for more. */
const enoughHotels = 20;

/** The hotels of a city for a stay, with their sort and filters. Every request follows from these alone. */
export class HotelSearch {
  /** The oldest first. */
  checkedFilters: CheckedFilter[] = [];
  readonly sortDefaultList: HotelSort[];
  sortSelected?: HotelSort;
  readonly list: PagedList<HotelSummary>;

  constructor(
    private readonly source: HotelSource,
    private readonly subject: SearchSubject,
    private readonly rules: SearchRules,
  ) {
    this.sortDefaultList = sortsFor(subject);
    if (rules.presetsSort) this.sortSelected = this.sortDefaultList.find((sort) => sort === recommended);
    this.list = new PagedList(() => this.getHotelList(), { failed: () => this.source.failed?.() });
  }

  /** How many hotels are left out because they cost more than the budget, once it is certain that no others fit. */
  get countAboveBudget(): number {
    const { hasMore, error, keptBack } = this.list;
    return hasMore || error ? 0 : keptBack.length;
  }

  /** The request for a page of the search as it stands. */
  request(nowPage = 1): HotelListRequest {
    const { unset, takesPlaces } = this.rules;
    const filters = this.checkedFilters.filter((filter) => takesPlaces || !(isArea(filter) || isKeyword(filter)));
    return hotelRequest(this.subject, nowPage, this.sortSelected, { ...unset, ...conditionsOf(filters) });
  }

  isSortedBy({ value }: HotelSort): boolean {
    return value === this.sortSelected?.value;
  }

  async getSort(sort: HotelSort): Promise<void> {
    if (this.isSortedBy(sort)) return;
    this.sortSelected = sort;
    await this.load();
  }

  /** Takes what the panel reports. */
  filterDone({ flag, filter }: HotelFilterResult): Promise<void> {
    return this.getFilterData(flag ? filter : [], !flag);
  }

  /** Takes over the filters of another search. */
  getFilterData(filters: CheckedFilter[], dropsKeyword: boolean): Promise<void> {
    const { takesPlaces } = this.rules;
    if (takesPlaces && dropsKeyword) searchKeyword.remove();
    const keyword = takesPlaces && !filters.some(isKeyword) ? searchKeyword.get() : undefined;
    this.checkedFilters = [...filters, ...(keyword ? [keyword] : [])].sort((a, b) => a.timesTamp - b.timesTamp);
    return this.load();
  }

  deleteFilter(filter: CheckedFilter): Promise<void> {
    const others = this.checkedFilters.filter((each) => each !== filter);
    return this.getFilterData(others, isKeyword(filter));
  }

  /** A second keyword takes the place of the first among the filters. */
  searchFor(name: string): Promise<void> {
    const keyword: CheckedFilter = { type: 'keyword', name, flag: true, id: 0, timesTamp: Date.now() };
    searchKeyword.set(keyword);
    const filters = this.checkedFilters.map((filter) => (isKeyword(filter) ? { ...filter, name } : filter));
    return this.getFilterData(filters, false);
  }

  private load(): Promise<void> {
    return this.rules.keepsHotels ? this.list.refresh(enoughHotels) : this.list.restart();
  }

  /** A page without the hotels that are `known` from earlier ones. The first that brings nothing new is the last. */
  private async getHotelList(page = 1, known: ReadonlySet<string> = new Set()): Promise<ListPage<HotelSummary>> {
    const ask = async () => {
      await this.source.prepare?.();
      return this.source.getHotelList(this.request(page));
    };
    const [{ resultData }, budget] = await Promise.all([
      ask(),
      this.sortSelected?.value === 'location' ? this.source.getBudget?.() : undefined,
    ]);
    const ids = new Set(known);
    const hotels = (resultData ?? []).filter(({ hotelId }) => !ids.has(hotelId) && ids.add(hotelId));
    const found = this.withinPrices(hotels);
    const isAbove = (hotel: HotelSummary) => Number(budget) > 0 && compareMoney(priceOf(hotel), budget) > 0;
    return {
      items: found.filter((hotel) => !isAbove(hotel)),
      keptBack: found.filter(isAbove),
      next: hotels.length ? () => this.getHotelList(page + 1, ids) : undefined,
    };
  }

  /** The hotels whose price lies between the filter's bounds, and on neither. The highest stands for all above it. */
  private withinPrices(hotels: HotelSummary[]): HotelSummary[] {
    const range = this.checkedFilters.filter(({ price }) => price).at(-1)?.price;
    if (!range) return hotels;
    const { lowerPrice, upperPrice } = range;
    const below = upperPrice >= anyPrice.upper ? Infinity : upperPrice;
    const kept = hotels.filter((hotel) => priceOf(hotel) > lowerPrice && priceOf(hotel) < below);
    return this.rules.dearestFirst ? kept.sort((a, b) => priceOf(b) - priceOf(a)) : kept;
  }
}

const priceOf = ({ tmcPrice }: HotelSummary) => parseFloat(String(tmcPrice?.price?.value));
