import { type Yuan, compareMoney } from '@shared/money';
import { type ListPage, PagedList } from '@shared/paged-list';
import { storedRecord } from '@shared/stored-key';
import { type HotelConditions, type HotelListRequest, type HotelListResult, type HotelSummary } from '../client/hotel';
import { type CheckedFilter, type HotelFilterResult, anyPrice } from '../filter/filter-model';
import { nightsLeft } from '../stay-dates';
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

/** The filter panel doesn't know the keyword of the hotel list, so `getFilterData` adds it to the panel's filters. */
export const searchKeyword = storedRecord<CheckedFilter>('searchKeyword', 'company', 'session');

/** The differences between the searches of the list and of the map. */
export interface SearchRules {
  /** The values for conditions that no filter sets. */
  unset: Partial<HotelConditions>;
  /** Whether the search uses the keyword and the filters for areas. */
  takesPlaces: boolean;
  /** Whether a trip with a landmark starts with the recommended sort order. */
  presetsSort: boolean;
  /** Whether the old hotels stay on the screen until new ones have loaded. */
  keepsHotels: boolean;
  /** Whether a filter for prices also sorts the hotels, the most expensive first. */
  mostExpensiveFirst: boolean;
}

export const listRules: SearchRules = {
  unset: {},
  takesPlaces: true,
  presetsSort: true,
  keepsHotels: false,
  mostExpensiveFirst: false,
};

export const mapRules: SearchRules = {
  unset: { hotelName: '', hotelBrand: [], bedType: [], star: 0, rating: 0, distance: 0 },
  takesPlaces: false,
  presetsSort: false,
  keepsHotels: true,
  mostExpensiveFirst: true,
};

interface HotelSource {
  /** Loads the data that each request needs. */
  prepare?(): Promise<void>;
  getHotelList(request: HotelListRequest): Promise<HotelListResult>;
  /** The budget for one night. A list that is sorted by distance hides more expensive hotels. */
  getBudget?(): Promise<Yuan>;
  failed?(): void;
}

/** The map loads at least this many hotels at once, because it has no end to scroll to. */
const enoughHotels = 20;

export class HotelSearch {
  /** The chosen filters, the oldest first. */
  checkedFilters: CheckedFilter[] = [];
  readonly sortDefaultList: HotelSort[];
  sortSelected?: HotelSort;
  readonly list: PagedList<HotelSummary>;
  /** The days for which the hotels were last requested. */
  private stay: string;

  constructor(
    private readonly source: HotelSource,
    private readonly subject: SearchSubject,
    private readonly rules: SearchRules,
  ) {
    this.stay = stayIn(subject);
    this.sortDefaultList = sortsFor(subject);
    if (rules.presetsSort) this.sortSelected = this.sortDefaultList.find((sort) => sort === recommended);
    this.list = new PagedList(() => this.getHotelList(), { failed: () => this.source.failed?.() });
  }

  /** The number of hotels that cost more than the budget and are hidden. 0 until all pages are loaded. */
  get countAboveBudget(): number {
    const { hasMore, error, keptBack } = this.list;
    return hasMore || error ? 0 : keptBack.length;
  }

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

  filterDone({ flag, filter }: HotelFilterResult): Promise<void> {
    return this.getFilterData(flag ? filter : [], !flag);
  }

  /** Replaces all filters. The keyword stays unless `dropsKeyword` is true. */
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

  /** The name replaces an earlier keyword. */
  searchFor(name: string): Promise<void> {
    const keyword: CheckedFilter = { type: 'keyword', name, flag: true, id: 0, timesTamp: Date.now() };
    searchKeyword.set(keyword);
    const filters = this.checkedFilters.map((filter) => (isKeyword(filter) ? { ...filter, name } : filter));
    return this.getFilterData(filters, false);
  }

  /** Call this when the user returns to the page. Searches again if they have moved the stay on a hotel's page. */
  async followStay(): Promise<void> {
    if (this.stay !== stayIn(this.subject)) await this.load();
  }

  private load(): Promise<void> {
    return this.rules.keepsHotels ? this.list.refresh(enoughHotels) : this.list.restart();
  }

  /** Leaves out the hotels of earlier pages (`known`). A page without new hotels is the last one. */
  private async getHotelList(page = 1, known: ReadonlySet<string> = new Set()): Promise<ListPage<HotelSummary>> {
    const ask = async () => {
      await this.source.prepare?.();
      const { searchObj } = this.subject;
      // Further pages have the prices of the same nights as the first page, even after midnight.
      if (page === 1) Object.assign(searchObj, nightsLeft(searchObj, searchObj.arriveCity.timezone));
      this.stay = stayIn(this.subject);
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

  /**
   * Keeps the hotels whose price lies between the chosen limits, but equals neither. An upper limit at its maximum
   * doesn't count.
   */
  private withinPrices(hotels: HotelSummary[]): HotelSummary[] {
    const range = this.checkedFilters.filter(({ price }) => price).at(-1)?.price;
    if (!range) return hotels;
    const { lowerPrice, upperPrice } = range;
    const below = upperPrice >= anyPrice.upper ? Infinity : upperPrice;
    const kept = hotels.filter((hotel) => priceOf(hotel) > lowerPrice && priceOf(hotel) < below);
    return this.rules.mostExpensiveFirst ? kept.sort((a, b) => priceOf(b) - priceOf(a)) : kept;
  }
}

const stayIn = ({ searchObj: { inDate, outDate } }: SearchSubject) => `${inDate} ${outDate}`;
const priceOf = ({ tmcPrice }: HotelSummary) => parseFloat(String(tmcPrice?.price?.value));
