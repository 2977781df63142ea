import { Component, DestroyRef, inject, viewChild } from '@angular/core';
import { ModalRef, Overlays, type PageHooks, pageParams } from '@app/navigation';
import { PhoneShell } from '@app/platform/phone-shell';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { SearchBoxComponent } from '@ui/search/search-box.component';
import { type RidePlace } from '../core/car-order';
import { LocationService } from '../core/location.service';
import { PlaceService } from '../core/place.service';
import { searchModelPage, selectCityPage } from '../pages';

/** A modal to search for the start or destination of a ride in the current city. */
@Component({
  selector: 'search-model',
  imports: [IonContent, SearchBoxComponent],
  templateUrl: './search-model.page.html',
  styleUrl: './search-model.page.scss',
})
export class SearchModelPage implements PageHooks {
  protected readonly modal = inject<ModalRef<RidePlace>>(ModalRef);
  private readonly overlays = inject(Overlays);
  private readonly cities = inject(LocationService);
  private readonly search = inject(PlaceService);
  private readonly phone = inject(PhoneShell);
  private readonly life = inject(DestroyRef);
  private readonly field = viewChild.required(SearchBoxComponent);

  protected readonly placeholder = pageParams(searchModelPage).type === 'depart' ? '请输入起点' : '请输入终点';
  protected currentCity = this.cities.getCurrentCity();
  protected keyword = '';
  protected readonly places = new LoadedRecord(async () =>
    this.keyword ? this.search.getAddressByKeyword(this.currentCity.id, this.keyword) : [],
  );
  protected isKeyDown = false;
  /** The text of the last search. */
  protected searched = '';

  pageDidEnter(): void {
    const timer = setTimeout(() => {
      this.field().focus();
      this.phone.showKeyboard();
    }, 150);
    this.life.onDestroy(() => clearTimeout(timer));
  }

  /**
   * Typed text is searched when the user releases the key. Pasted text and suggestions come without a key, so they are
   * searched immediately.
   */
  protected typed(keyword: string): void {
    this.keyword = keyword;
    if (!this.isKeyDown) this.searchQuery();
  }

  /** Unchanged text is only searched again after a failure or a change of the city. */
  protected letGo(): void {
    this.isKeyDown = false;
    if (this.keyword !== this.searched || this.places.error) this.searchQuery();
  }

  protected searchQuery(): void {
    this.searched = this.keyword;
    void this.places.restart();
  }

  protected async choseCity(): Promise<void> {
    const { data: city } = await this.overlays.modal(selectCityPage, undefined).closed;
    if (!city) return;
    this.cities.setCurrentCity(city);
    this.currentCity = city;
    this.searched = '';
  }

  protected getItems(place: RidePlace): void {
    void this.modal.close(place);
  }
}
