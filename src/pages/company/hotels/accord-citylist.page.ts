/*
 * Shows a list of cities to choose from and closes the modal with the chosen `Place`, or with
 * nothing if the user gives up the search. The first list is loaded without a keyword, and each
 * search stores its keyword and then restarts the list.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { type Place } from '@models/place/place';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { SearchBoxComponent } from '@ui/search/search-box.component';
import { accordCitylistPage } from '../pages';
import { AccordHotelsService } from './accord-hotels.service';

/** The user selects a city. Cities that already have a negotiated hotel price are disabled. */
@Component({
  imports: [IonContent, PageStateComponent, SearchBoxComponent],
  template: `
    <search-box placeholder="请输入关键词或首字母" [pause]="0" (keyword)="search($event)" (giveUp)="modal.close()" />
    <ion-content>
      <section class="cf-card">
        @for (place of places.value; track place.id) {
          <button type="button" class="cf-row" [disabled]="isSetCity(place)" (click)="modal.close(place)">
            <span class="main">{{ place.name }}</span>
            @if (isSetCity(place)) {
              <span class="end">已设置</span>
            }
          </button>
        }
      </section>
      <page-state [state]="places.state" [error]="places.error" emptyText="没有找到相关城市" (retry)="places.retry()" />
    </ion-content>
  `,
})
export class AccordCitylistPage implements OnInit {
  private readonly accordhotel = pageParams(accordCitylistPage).accordhotel;
  private readonly agreements = inject(AccordHotelsService);
  /**
   * Undefined until the first search, which makes `cities` ask for its default list.
   */
  private keyword?: string;

  protected readonly modal = inject<ModalRef<Place>>(ModalRef);
  /**
   * The function reads `keyword` when it runs, so `search` must set the field before it restarts
   * the list.
   */
  protected readonly places = new LoadedRecord(() => this.agreements.cities(this.keyword));

  ngOnInit(): void {
    void this.places.reload();
  }

  search(keyword: string): void {
    this.keyword = keyword;
    void this.places.restart();
  }

  /**
   * Compares names, not codes. The caller passes all its prices, so when a price is being changed,
   * its own city is disabled too.
   */
  isSetCity({ name }: Place): boolean {
    return this.accordhotel.some(({ cityName }) => cityName === name);
  }
}
