import { Injectable } from '@angular/core';
import { API } from '@api/rpc/client';
import { type Place } from '@models/place/place';

/** Finds cities by their codes, which are their place ids. */
@Injectable({ providedIn: 'root' })
export class CityService {
  /** Every city found by `fetchCityMap`, for the rest of the run. Pages read names from it that others have fetched. */
  readonly cityMap: Record<string, Place | null | undefined> = {};
  private readonly places = API.module('place');

  /** Nothing when the server knows no such city. */
  async getCity(code?: string | null): Promise<Place | null | undefined> {
    return code ? this.places.getCityInfo({ cityCode: code }) : undefined;
  }

  /** The same, but asks only once for a city that there is. */
  async fetchCityMap(code?: string | null): Promise<Place | null | undefined> {
    if (!code) return undefined;
    return this.cityMap[code] || (this.cityMap[code] = await this.getCity(code));
  }
}
