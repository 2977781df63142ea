import { Injectable } from '@angular/core';
import { API } from '@api/rpc/client';
import { type Place } from '@models/place/place';
import { type Time, inZone } from '@shared/dates';
import { allSettledWithTimeout, withTimeout } from '@shared/timeouts';

/** The code of a city is its place id. */
@Injectable({ providedIn: 'root' })
export class CityService {
  /** All cities that `fetchCityMap` has found, by code. Pages read city names from here. */
  readonly cityMap: Record<string, Place | null | undefined> = {};
  private readonly places = API.module('place');
  /** Running requests, by city code. The cards of a list often need the same city, and then share a request. */
  private readonly underWay = new Map<string, Promise<Place | null | undefined>>();

  /** Null or undefined if the server doesn't know the city. */
  async getCity(code?: string | null): Promise<Place | null | undefined> {
    return code ? this.places.getCityInfo({ cityCode: code }) : undefined;
  }

  /** Like `getCity`, but requests each city only once, unless it wasn't found. */
  async fetchCityMap(code?: string | null): Promise<Place | null | undefined> {
    if (!code) return undefined;
    if (this.cityMap[code]) return this.cityMap[code];
    const lookUp = this.underWay.get(code) ?? withTimeout(this.getCity(code)).finally(() => this.underWay.delete(code));
    this.underWay.set(code, lookUp);
    return (this.cityMap[code] = await lookUp);
  }

  /** Loads cities for `cityMap` and `timeIn`. Cities that can't be loaded are skipped. */
  async prepare(codes: readonly (string | null | undefined)[]): Promise<void> {
    await allSettledWithTimeout(codes.map((code) => this.fetchCityMap(code)));
  }

  /** The time in the city's time zone. Unchanged if the city isn't loaded. */
  readonly timeIn = (code: string | null | undefined, time: Time): Time => {
    const zone = this.cityMap[code ?? '']?.timezone;
    return zone && time ? inZone(time, zone) : time;
  };
}
