/*
 * Shows the shared city picker and closes with the city the user chooses. `HostCities` supplies
 * the picker with hot cities, cities by letter and search results, all from `ConfigService`.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { CityPickerComponent } from '@ui/city-picker/city-picker.component';
import { CitySource } from '@ui/city-picker/city-source';
import { type BookingCity } from '../core/booking-search';
import { ConfigService } from '../core/config.service';
import { selectCityPage } from './pages';

class HostCities extends CitySource<BookingCity> {
  private readonly config = inject(ConfigService);

  hotCities(isAbroad: boolean): Promise<BookingCity[]> {
    return this.config.getHotCityList(isAbroad);
  }

  citiesOf(letter: string, isAbroad: boolean, page: number): Promise<BookingCity[]> {
    // The page number is lowered by one, so the picker's page 1 requests page 0, with up to 20
    // cities.
    return this.config.getCitiesByLetter({ isAbroad, letter, limit: 20, page: page - 1 });
  }

  search(keyword: string): Promise<BookingCity[]> {
    return this.config.searchCityByKey(keyword);
  }
}

@Component({
  imports: [CityPickerComponent],
  template: '<city-picker tabs [heading]="title" [source]="cities" (chosen)="modal.close($event)" />',
})
export class SelectCityPage {
  protected readonly title = pageParams(selectCityPage)?.title || '出发地/目的地';
  protected readonly modal = inject<ModalRef<BookingCity>>(ModalRef);
  /**
   * `HostCities` injects a service, so it must be created in an injection context, such as this
   * initializer.
   */
  protected readonly cities = new HostCities();
}
