import { type ListPage, PagedList, numberedPages } from '@shared/paged-list';
import { type PeoplePage, type PeopleSearch } from '../../core/host-callbacks';
import { type BookingPerson } from '../../core/traveller';

interface PeopleSource {
  companyId(): Promise<string>;
  list(page: PeoplePage): Promise<BookingPerson[]>;
  search(search: PeopleSearch, list: PeoplePage): Promise<BookingPerson[]>;
}

const limit = 20;
const mostPeople = 9;
export const tooMany = '出差人数不得多于9人';

/** The selection of travellers. It may include people who aren't in the list on the screen. */
export class PeopleChoice {
  /** The ids of the chosen people, in the sequence of the taps. */
  copyselectValues: string[];
  /** Whether the search bar is open. */
  search = false;
  readonly pageList = new PagedList(() => (this.searchValue === undefined ? this.everybody() : this.found()));

  /** Undefined while the page shows all people. */
  private searchValue?: string;
  /** Cached, so no request is needed when the user closes the search. */
  private firstPage?: ListPage<BookingPerson>;
  private company?: string;

  constructor(
    private readonly source: PeopleSource,
    chosenBefore: readonly string[],
  ) {
    this.copyselectValues = [...chosenBefore];
  }

  get foundNobody(): boolean {
    return !!this.searchValue && this.pageList.state === 'empty';
  }

  has(id: string): boolean {
    return this.copyselectValues.includes(id);
  }

  /** Returns false if too many people are already selected. */
  updateSelected({ id }: Pick<BookingPerson, 'id'>): boolean {
    if (this.has(id)) this.untick(id);
    else if (id) {
      if (this.copyselectValues.length >= mostPeople) return false;
      this.copyselectValues.push(id);
    }
    return true;
  }

  toSearch(): Promise<void> {
    this.search = true;
    return this.getSearchValue('');
  }

  getSearchValue(text: string): Promise<void> {
    this.searchValue = text;
    return this.pageList.restart();
  }

  /** People who were selected in the search stay selected. */
  cancel(): Promise<void> {
    this.search = false;
    this.searchValue = undefined;
    return this.pageList.restart();
  }

  untick(id: string): void {
    this.copyselectValues = this.copyselectValues.filter((other) => other !== id);
  }

  /** Reloads the list after a person was added, changed or deleted. The scroll position stays. */
  reloadList(): Promise<void> {
    this.firstPage = undefined;
    return this.pageList.refresh();
  }

  async companyId(): Promise<string> {
    return (this.company ??= await this.source.companyId());
  }

  private async everybody(): Promise<ListPage<BookingPerson>> {
    const companyId = await this.companyId();
    return (this.firstPage ??= await pagesOf((pageNo) => this.source.list({ companyId, pageNo, limit })));
  }

  private async found(): Promise<ListPage<BookingPerson>> {
    const val = this.searchValue;
    if (!val) return { items: [] };
    const list = { companyId: await this.companyId(), pageNo: 1, limit };
    return pagesOf((pageNo) => this.source.search({ pageNo, limit, val }, list));
  }
}

function pagesOf(load: (pageNo: number) => Promise<BookingPerson[]>): Promise<ListPage<BookingPerson>> {
  return numberedPages(load, (page) => page.length >= limit);
}
