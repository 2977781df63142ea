import { Injectable, inject } from '@angular/core';
import { CitySource } from '@ui/city-picker/city-source';
import { CarService } from '../core/car.service';
import { ConfigService } from '../core/config.service';
import { type CarCity } from '../core/host-config';

/** The cities in which cars can be called, as the host knows them. */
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

  /** The city in the map service's coordinates. One without a position stays as it is. */
  async transform(city: CarCity): Promise<CarCity> {
    if (!city.latitude || !city.longitude) return city;
    const { longitude, latitude } = await this.cars.transformLocation({
      latitude: city.latitude,
      longitude: city.longitude,
    });
    return { id: city.id, name: city.name, longitude, latitude };
  }
}
