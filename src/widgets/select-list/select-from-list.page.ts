/*
 * Shows a searchable list and closes with the item that the user picks. `refresh` runs the
 * caller's `query` through `search` and then decides whether a new item may be created. `pick` and
 * `cancel` both end the page through `modal`, with different results. For hotels, `pick` also
 * stores the search, and `pageDidEnter` restores it at the next opening.
 */
import { Component, inject, viewChild } from '@angular/core';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { Staff } from '@models/staff/staff';
import { storedRecord } from '@shared/stored-key';
import { ListEndComponent } from '@ui/list-end.component';
import { KeywordPipe } from '@ui/pipes/names.pipes';
import { DistancePipe } from '@ui/pipes/numbers.pipes';
import { KeywordSearch } from '@ui/search/keyword-search';
import { SearchBoxComponent } from '@ui/search/search-box.component';
import { SearchStatusComponent } from '@ui/search/search-status.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type Pictured } from '@ui/avatar/portrait';
import { AvatarComponent } from '../avatar/avatar.component';
import { type ListParams } from '../modal-dialog/list-options';
import { selectFromListPage } from '../pages';
import { type FoundItem, foundText } from '../search/search-options';

const lastSearch = storedRecord<SearchHistory>('searchHistory', 'company', 'session');

/** The hotel search shows its last keyword and results when it is opened again. */
interface SearchHistory {
  val?: string;
  optionItems?: FoundItem[];
}

@Component({
  selector: 'modal-list-page',
  imports: [
    AvatarComponent,
    DistancePipe,
    IonContent,
    KeywordPipe,
    ListEndComponent,
    SearchBoxComponent,
    SearchStatusComponent,
    TitleBarComponent,
  ],
  templateUrl: './select-from-list.page.html',
  styleUrl: './select-from-list.page.scss',
})
export class SelectFromListPage implements PageHooks {
  protected readonly params = pageParams(selectFromListPage) as ListParams<FoundItem>;
  protected readonly options = this.params.options;
  protected readonly forHotels = this.params.listType === 'hotel';
  protected readonly search = new KeywordSearch((keyword) => this.options.query(keyword));
  /** Whether the caller could create an item with the typed name. */
  protected canCreate = false;

  /**
   * A copy, so the caller's own array is not what `cancel` returns.
   */
  private readonly staffIds = [...(this.options.staffIds ?? [])];
  private readonly modal = inject<ModalRef<FoundItem | string | string[]>>(ModalRef);
  protected readonly searchBox = viewChild(SearchBoxComponent);

  constructor() {
    // Writes the default into the caller's object; an explicit false is kept.
    this.options.searchbox ??= true;
  }

  /**
   * Puts the stored keyword and items straight into `search`, so no new query runs. The box gets
   * the focus only if nothing was stored.
   */
  pageDidEnter(): void {
    if (!this.forHotels) return;
    const last = lastSearch.get();
    if (last) {
      this.search.keyword = last.val ?? '';
      this.search.list.items = last.optionItems ?? [];
    } else {
      setTimeout(() => this.searchBox()?.focus(), 300);
    }
  }

  protected async refresh(keyword = this.search.keyword): Promise<void> {
    // Must be read before the search, which can replace the items.
    const shownBefore = this.search.items;
    // If `find` reports no success, `canCreate` keeps its earlier value.
    if (!(await this.search.find(keyword))) return;
    const isItsName = (item: FoundItem) => (item.staff ?? item).name === keyword;
    // Names must match exactly: for the keyword '项目', an item '项目（二期）' doesn't prevent creation,
    // but an item '项目' does, even if only the previous results had it.
    this.canCreate = !!this.options.create && !!keyword && ![...this.search.items, ...shownBefore].some(isItsName);
  }

  protected pick(item: FoundItem | string): void {
    const { keyword, items } = this.search;
    // Without a keyword, nothing is stored and the earlier record stays.
    if (this.forHotels && keyword) lastSearch.set({ val: keyword, optionItems: items });
    void this.modal.close(item);
  }

  protected cancel(): void {
    // An empty list of ids gives undefined, the same as no list.
    void this.modal.close(this.staffIds.length ? this.staffIds : undefined);
  }

  protected pictured(item: FoundItem): Pictured | undefined {
    const person = item.staff ?? item;
    return item instanceof Staff ? person : undefined;
  }

  /**
   * The template can only reach members of the class, not imported functions.
   */
  protected readonly foundText = foundText;
}
