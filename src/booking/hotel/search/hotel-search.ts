import { type LoadState } from '@shared/load-state';
import { type Yuan, compareMoney } from '@shared/money';
import { storedRecord } from '@shared/stored-key';
import { type HotelConditions, type HotelListRequest, type HotelListResult, type HotelSummary } from '../client/hotel';
import { type CheckedFilter, type HotelFilterResult } from '../filter/filter-model';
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
  /** Sorted by distance, only hotels within the budget are shown, and further pages make up for those left out. */
  narrows: boolean;
  /** The hotels stay until others have come. */
  keepsHotels: boolean;
  /** Within a range of prices the dearest hotel comes first. */
  dearestFirst: boolean;
}

export const listRules: SearchRules = {
  unset: {},
  takesPlaces: true,
  presetsSort: true,
  narrows: true,
  keepsHotels: false,
  dearestFirst: false,
};

export const mapRules: SearchRules = {
  unset: { hotelName: '', hotelBrand: [], bedType: [], star: 0, rating: 0, distance: 0 },
  takesPlaces: false,
  presetsSort: false,
  narrows: false,
  keepsHotels: true,
  dearestFirst: true,
};

interface HotelSource {
  getHotelList(request: HotelListRequest): Promise<HotelListResult>;
  /** What has to be known before hotels are asked for. `dayPrice` is the budget for a night. */
  prepare?(): Promise<{ dayPrice?: Yuan }>;
  /** Hears of the failures that leave the hotels on screen and show no state of their own. */
  failed?(): void;
}

const enoughHotels = 20;
const lastPageOfTopUp = 20;

/**
 * The hotels of a city for a stay, with their sort and filters. Every request follows from these alone. A load that
 * another has replaced is dropped, a page that failed is asked for again, and no operation rejects.
 */
export class HotelSearch {
  hotelList: HotelSummary[] = [];
  /** The oldest first. */
  checkedFilters: CheckedFilter[] = [];
  readonly sortDefaultList: HotelSort[];
  sortSelected?: HotelSort;
  isLoading = false;
  /** Set after a load has failed; goes on from there. */
  retry?: () => Promise<void>;

  /** The last page that has come. */
  private pageNo = 0;
  private newest = 0;

  constructor(
    private readonly source: HotelSource,
    private readonly subject: SearchSubject,
    private readonly rules: SearchRules,
  ) {
    this.sortDefaultList = sortsFor(subject);
    if (rules.presetsSort) this.sortSelected = this.sortDefaultList.find((sort) => sort === recommended);
  }

  /** A top-up that fails leaves the hotels that it has found so far. */
  get state(): LoadState {
    if (this.isLoading) return 'loading';
    if (this.retry) return 'failed';
    return this.hotelList.length ? 'filled' : 'empty';
  }

  /** The request for a page of the search as it stands. */
  request(nowPage = 1): HotelListRequest {
    const { unset, takesPlaces } = this.rules;
    const filters = this.checkedFilters.filter((filter) => takesPlaces || !(isArea(filter) || isKeyword(filter)));
    return hotelRequest(this.subject, nowPage, this.sortSelected, { ...unset, ...conditionsOf(filters) });
  }

  start(): Promise<void> {
    return this.getHotelList({ topsUp: true });
  }

  /** Drops what is under way. */
  stop(): void {
    this.newest++;
  }

  isSortedBy({ value }: HotelSort): boolean {
    return value === this.sortSelected?.value;
  }

  async getSort(sort: HotelSort): Promise<void> {
    if (this.isSortedBy(sort)) return;
    this.sortSelected = sort;
    await this.getHotelList();
  }

  /** Takes what the panel reports. */
  filterDone({ flag, filter }: HotelFilterResult): Promise<void> {
    this.setFilters(flag ? filter : [], !flag);
    return this.getHotelList({ topsUp: true });
  }

  /** Takes over the filters of another search. */
  getFilterData(filters: CheckedFilter[], dropsKeyword: boolean): Promise<void> {
    this.setFilters(filters, dropsKeyword);
    return this.getHotelList();
  }

  deleteFilter(filter: CheckedFilter): Promise<void> {
    const others = this.checkedFilters.filter((each) => each !== filter);
    return this.getFilterData(others, isKeyword(filter));
  }

  /** A second keyword takes the place of the first among the filters. */
  searchFor(name: string): Promise<void> {
    const keyword: CheckedFilter = { type: 'keyword', name, flag: true, id: 0, timesTamp: Date.now() };
    searchKeyword.set(keyword);
    this.setFilters(this.checkedFilters.map((filter) => (isKeyword(filter) ? { ...filter, name } : filter)));
    return this.getHotelList({ topsUp: true });
  }

  /** The first page anew, after a pull or for another stay. The budget does not narrow it. */
  async refresh(): Promise<void> {
    const turn = ++this.newest;
    try {
      await this.source.prepare?.();
      const hotels = await this.getPage(1);
      if (turn !== this.newest) return;
      this.show(hotels, 1);
    } catch (error) {
      if (turn !== this.newest) return;
      console.error(error);
      // It took the place of a load that had nothing to show yet, or of one that had failed.
      if (this.isLoading || this.retry) this.retry = () => this.start();
      this.source.failed?.();
    }
    this.isLoading = false;
  }

  /** Appends the next page, also after an empty one. The budget does not narrow it. */
  async more(): Promise<void> {
    if (this.isLoading || !this.pageNo) return;
    const [turn, page] = [this.newest, this.pageNo + 1];
    const isDue = () => turn === this.newest && page === this.pageNo + 1;
    try {
      const hotels = await this.getPage(page);
      if (isDue()) this.show([...this.hotelList, ...hotels], page);
    } catch (error) {
      console.error(error);
      if (isDue()) this.source.failed?.();
    }
  }

  private setFilters(filters: CheckedFilter[], dropsKeyword = false): void {
    const { takesPlaces } = this.rules;
    if (takesPlaces && dropsKeyword) searchKeyword.remove();
    const keyword = takesPlaces && !filters.some(isKeyword) ? searchKeyword.get() : undefined;
    this.checkedFilters = [...filters, ...(keyword ? [keyword] : [])].sort((a, b) => a.timesTamp - b.timesTamp);
  }

  /** Loads a page, and where it `topsUp` further ones, until there are enough hotels. */
  private async getHotelList({ topsUp = false, page = 1, hotels = [] as HotelSummary[] } = {}): Promise<void> {
    const { narrows, keepsHotels } = this.rules;
    const turn = ++this.newest;
    this.isLoading = true;
    if (!keepsHotels) this.show([], 0);
    try {
      const budget = await this.source.prepare?.();
      const isShown = narrows && this.sortSelected?.value === 'location' ? within(budget?.dayPrice) : () => true;
      do {
        if (turn !== this.newest) return;
        hotels = withoutRepeats([...hotels, ...(await this.getPage(page)).filter(isShown)]);
      } while (++page <= lastPageOfTopUp && narrows && topsUp && hotels.length < enoughHotels);
      if (turn !== this.newest) return;
      this.show(hotels, page - 1);
    } catch (error) {
      if (turn !== this.newest) return;
      console.error(error);
      if (!keepsHotels) this.show(hotels, page - 1);
      this.retry = () => this.getHotelList({ topsUp, page, hotels });
    }
    this.isLoading = false;
  }

  /** Those of a page whose price lies between the bounds of the filter, and on neither. */
  private async getPage(page: number): Promise<HotelSummary[]> {
    const range = this.checkedFilters.filter(({ price }) => price).at(-1)?.price;
    const hotels = (await this.source.getHotelList(this.request(page))).resultData ?? [];
    if (!range) return hotels;
    const kept = hotels.filter((hotel) => priceOf(hotel) > range.lowerPrice && priceOf(hotel) < range.upperPrice);
    return this.rules.dearestFirst ? kept.sort((a, b) => priceOf(b) - priceOf(a)) : kept;
  }

  private show(hotels: HotelSummary[], pageNo: number): void {
    this.hotelList = withoutRepeats(hotels);
    this.pageNo = pageNo;
    this.retry = undefined;
  }
}

const priceOf = ({ tmcPrice }: HotelSummary) => parseFloat(String(tmcPrice?.price?.value));

/** Without a budget, no hotel is within it. */
const within = (budget: Yuan) => (hotel: HotelSummary) => !!Number(budget) && compareMoney(priceOf(hotel), budget) <= 0;

function withoutRepeats(hotels: HotelSummary[]): HotelSummary[] {
  const seen = new Set<string>();
  return hotels.filter(({ hotelId }) => !seen.has(hotelId) && seen.add(hotelId));
}
