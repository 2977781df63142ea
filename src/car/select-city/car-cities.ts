/*
 * Supplies a city picker with cities for car trips. The lists and the search come from
 * `ConfigService`, while `transform` has `CarService` convert the position of a single city.
 */
import { Injectable, inject } from '@angular/core';
import { CitySource } from '@ui/city-picker/city-source';
import { CarService } from '../core/car.service';
import { ConfigService } from '../core/config.service';
import { type CarCity } from '../core/host-config';

@Injectable({ providedIn: 'root' })
export class CarCities extends CitySource<CarCity> {
  private readonly host = inject(ConfigService);
  private readonly cars = inject(CarService);

  hotCities(isAbroad: boolean): Promise<CarCity[]> {
    return this.host.getHotCityList(isAbroad);
  }

  citiesOf(letter: string, isAbroad: boolean, page: number): Promise<CarCity[]> {
    return this.host.getCitiesByLetter({ isAbroad, letter, limit: 20, page });
  }

  search(keyword: string): Promise<CarCity[]> {
    return this.host.searchCityByKeyword(keyword);
  }

  /** Converts the city's position to the map service's coordinates. */
  async transform(city: CarCity): Promise<CarCity> {
    // A coordinate of 0 counts as missing too, so such a city comes back unconverted, as the same
    // object.
    if (!city.latitude || !city.longitude) return city;
    const { longitude, latitude } = await this.cars.transformLocation({
      latitude: city.latitude,
      longitude: city.longitude,
    });
    // A new object, so the city that was passed in keeps its own coordinates.
    return { id: city.id, name: city.name, longitude, latitude };
  }
}
