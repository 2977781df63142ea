/*
 * Lists the negotiated prices and opens a modal to add or change one. `hotels` loads the records,
 * and `listed` is the view of it without the deleted ones, which decides whether the card is shown
 * and which prices the modal gets. The list is refreshed when the page is entered and after the
 * modal closes.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks, Tap } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type AccordHotel } from '@models/company/accord-hotel';
import { PagedList } from '@shared/paged-list';
import { ListEndComponent } from '@ui/list-end.component';
import { ListGapComponent } from '@ui/list-gap.component';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { addAccordhotelPage } from '../pages';
import { AccordHotelsService } from './accord-hotels.service';

/**
 * Groups thousands with commas, so 1200 becomes "1,200".
 */
const yuan = new Intl.NumberFormat('en-US');

/** The prices per night that the company has negotiated with hotels, one for each city. */
@Component({
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    ListEndComponent,
    ListGapComponent,
    PageStateComponent,
    TitleBarComponent,
  ],
  template: `
    <ion-header heading="协议酒店">
      <ion-buttons slot="end">
        <ion-button aria-label="添加" (click)="revise()"><i class="icon-add"></i></ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      @if (listed.length) {
        <section class="cf-card">
          @for (hotel of hotels.items; track hotel) {
            <list-gap [list]="hotels" [before]="$index" />
            @if (hotel.target) {
              <button type="button" class="cf-row" (click)="revise(hotel)">
                <span class="main">{{ hotel.cityName }}</span>
                <span class="cf-amount"><small>￥</small>{{ priceOf(hotel) }}<small class="cf-soft">/天</small></span>
              </button>
            }
          }
        </section>
        <list-end [list]="hotels" />
      }
      <page-state [state]="hotels.state" [error]="hotels.error" emptyText="还没有协议酒店" (retry)="hotels.retry()">
        <button type="button" class="cf-button" (click)="revise()">添加协议酒店</button>
      </page-state>
    </ion-content>
  `,
  styles: `
    .cf-soft {
      font-weight: normal;
    }
  `,
})
export class AccordHotelPage extends PageBase implements PageHooks {
  private readonly agreements = inject(AccordHotelsService);
  private readonly editing = new Tap();

  protected readonly hotels = new PagedList(() => this.agreements.list());

  /** A deleted price stays in the list as an empty record until the list is loaded again. */
  protected get listed(): AccordHotel[] {
    // The template loops over the unfiltered `items` and repeats this check there, so the `$index`
    // that `list-gap` gets is a position in the full list.
    return this.hotels.items.filter(({ target }) => target);
  }

  constructor() {
    super();
    reloadOnReturn(() => this.hotels.update());
  }

  pageWillEnter(): void {
    void this.hotels.refresh();
  }

  /** Without `revisedata`, adds a new price. */
  revise(revisedata?: AccordHotel): void {
    void this.editing.open(async () => {
      // The modal gets the current prices so that the city selection can disable their cities.
      // Using `listed` leaves out deleted records, so the city of a deleted price can be selected
      // again.
      await this.overlays.modal(addAccordhotelPage, { accordhotel: this.listed, revisedata }).closed;
      // Runs however the modal was closed, even if nothing was saved. It isn't awaited, so the tap
      // is finished before the list has loaded.
      void this.hotels.refresh();
    });
  }

  protected priceOf({ accordPrice }: AccordHotel): string {
    // Null, undefined and an empty string give an empty text. Without this check, `Number` would
    // turn null and the empty string into 0, and undefined into NaN. A real price of 0 is still
    // shown as "0".
    return (accordPrice ?? '') === '' ? '' : yuan.format(Number(accordPrice));
  }
}
