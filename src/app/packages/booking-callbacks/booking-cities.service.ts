/*
 * Finds cities for the booking package by code, keyword or first letter and returns them in the
 * package's own format. Search results first get their `parents` filled in, with a lookup for each
 * city, and are formatted after that. The hot cities come from a constant and need no request.
 */
import { Injectable, inject } from '@angular/core';
import { HostApi } from '@api/http/host-api';
import { hotCities } from '@shared/hot-cities';
import { type Place } from '@models/place/place';
import { urlPath } from '@shared/url-path';
import { BookingFormatService } from '../booking-format.service';
import { type BookingCity, type HostCallbacks } from '../entry-services';
import { HttpCityService } from './http-city.service';

@Injectable({ providedIn: 'root' })
export class BookingCitiesService {
  private readonly host = inject(HostApi);
  private readonly cities = inject(HttpCityService);
  private readonly format = inject(BookingFormatService);

  async getCityInfo(code: string): Promise<BookingCity | undefined> {
    const city = await this.cities.fetchCityMap(code);
    return city ? this.format.formatICity(city) : undefined;
  }

  /**
   * Returns a deep copy, because the lists are shared by the whole app and a caller that changes a
   * city would otherwise change it for everyone.
   */
  async getHotCityList(isAbroad: boolean): Promise<BookingCity[]> {
    return structuredClone(isAbroad ? hotCities.abroad : hotCities.domestic);
  }

  async searchCityByKey(keyword: string): Promise<BookingCity[]> {
    const found = (await this.host.get<Place[] | null>(urlPath`/api/v1/place/search/${keyword}`)) ?? [];
    // The lookups run side by side, and one that fails rejects the whole search. Formatting has to
    // wait for them, since they write to the cities in `found`.
    await Promise.all(found.map(async (city) => (city.parents = await this.getParentCity(city.id))));
    return this.format.transformCityList(found);
  }

  async getCitiesByLetter(query: Parameters<HostCallbacks['getCitiesByLetter']>[0]): Promise<BookingCity[]> {
    const { letter, isAbroad, limit, page } = query;
    const params = { isAbroad, limit, page };
    const found = (await this.host.get<Place[] | null>(urlPath`/api/v1/place/byLetter/${letter}`, { params })) ?? [];
    await Promise.all(
      found.map(async (city) => {
        // Takes just the direct parent, by `parentId`, where the keyword search asks the server
        // for the parents. A city without a known parent gets an empty list.
        const parent = await this.cities.fetchCityMap(city.parentId);
        city.parents = parent ? [parent] : [];
      }),
    );
    return this.format.formatLetterCities(found);
  }

  private async getParentCity(id: string): Promise<BookingCity[]> {
    const above = await this.host.get<Place[] | null>(urlPath`/api/v1/place/${id}/parents`, { params: { type: 2 } });
    return this.format.transformCityList(above ?? []);
  }
}
