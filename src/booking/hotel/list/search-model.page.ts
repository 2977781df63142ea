/*
 * Lets the user look up a hotel by name in a modal and hands the choice back to the page that
 * opened it. A search text passes from `searchQuery` into `hotelName`, and restarting `found` then
 * sends the request. The getters derive the rows and hints from that one record. The modal closes
 * with a hotel id, with a keyword, or without a value if the user cancels.
 */
import { Component, inject, viewChild } from '@angular/core';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { LoadedRecord } from '@shared/loaded-record';
import { SearchBoxComponent } from '@ui/search/search-box.component';
import { SearchStateComponent } from '../../core/results/search-state.component';
import { type HotelSummary } from '../client/hotel';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { type KeywordChoice, searchModelPage } from '../pages';
import { highlighted } from './highlight';

/**
 * Both `rows` and `mayBeMore` depend on this limit, so they have to keep using the same constant.
 */
const mostRows = 10;

/** Searches hotels by name, with the filters and the sort order of the list that opened this page. */
@Component({
  selector: 'search-model',
  imports: [IonContent, IonHeader, IonToolbar, SearchBoxComponent, SearchStateComponent],
  templateUrl: './search-model.page.html',
  styles: `
    .cf-row > .end {
      max-width: 8em;
      font-size: var(--cf-size-tiny);
    }
  `,
})
export class SearchModelPage implements PageHooks {
  protected readonly params = pageParams(searchModelPage);
  private readonly modal = inject<ModalRef<KeywordChoice>>(ModalRef);
  private readonly hotels = inject(HotelReserveService);
  private readonly box = viewChild.required(SearchBoxComponent);

  /** `keyword` is the current text of the search field, `hotelName` the text of the last search. */
  protected keyword = '';
  private hotelName = '';
  protected readonly debounceTime = 1000;
  /**
   * The loader reads `hotelName` when it runs, so the text must be stored before `restart`. The
   * new name replaces one in the conditions of the list, while the other conditions stay.
   */
  protected readonly found = new LoadedRecord(async () => {
    const { requestObj } = this.params;
    const conditions = { ...requestObj.conditions, hotelName: this.hotelName };
    return (await this.hotels.getHotelList({ ...requestObj, conditions })).resultData;
  });

  protected get rows(): HotelSummary[] {
    return this.found.value?.slice(0, mostRows) ?? [];
  }

  protected get mayBeMore(): boolean {
    // A full page counts as a sign of more: 9 hits give false, while 10 and 37 hits both give
    // true.
    return this.rows.length === mostRows;
  }

  protected get foundNothing(): boolean {
    // Without the check of `hotelName`, an empty record could be reported as a failed search
    // before the user has searched.
    return !!this.hotelName && this.found.state === 'empty';
  }

  pageDidEnter(): void {
    this.box().focus();
  }

  /** If the user empties the search field, the last results stay. */
  searchQuery(text: string): void {
    if (!text) return;
    this.hotelName = text;
    this.searchtHotelList();
  }

  searchtHotelList(): void {
    void this.found.restart();
  }

  getHtml({ hotelName }: HotelSummary): string {
    // The highlight follows the text in the field now, which can already differ from the text that
    // found these rows.
    return highlighted(hotelName ?? '', this.keyword);
  }

  getHotelId(hotelId: string): void {
    void this.modal.close({ hotelId });
  }

  seeAll(): void {
    void this.modal.close({ keyword: this.keyword });
  }

  cancel(): void {
    void this.modal.close();
  }
}
