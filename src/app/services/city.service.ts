import { Injectable } from '@angular/core';
import { API } from '@api/rpc/client';
import { type Place } from '@models/place/place';
import { type Time, inZone } from '@shared/dates';
import { allInTime, inTime } from '@shared/patience';

/** Finds cities by their codes, which are their place ids. */
@Injectable({ providedIn: 'root' })
export class CityService {
  /** Every city found by `fetchCityMap`, for the rest of the run. Pages read names from it that others have fetched. */
  readonly cityMap: Record<string, Place | null | undefined> = {};
  private readonly places = API.module('place');
  /** The cards of a list ask for the same few cities at the same moment. */
  private readonly underWay = new Map<string, Promise<Place | null | undefined>>();

  /** Nothing when the server knows no such city. */
  async getCity(code?: string | null): Promise<Place | null | undefined> {
    return code ? this.places.getCityInfo({ cityCode: code }) : undefined;
  }

  /** `getCity`, but a city that there is, is looked up only once. */
  async fetchCityMap(code?: string | null): Promise<Place | null | undefined> {
    if (!code) return undefined;
    if (this.cityMap[code]) return this.cityMap[code];
    const lookUp = this.underWay.get(code) ?? inTime(this.getCity(code)).finally(() => this.underWay.delete(code));
    this.underWay.set(code, lookUp);
    return (this.cityMap[code] = await lookUp);
  }

  /** Looks several cities up, so that `cityMap` and `timeIn` know them. One that can't be had is passed over. */
  async prepare(codes: readonly (string | null | undefined)[]): Promise<void> {
    await allInTime(codes.map((code) => this.fetchCityMap(code)));
  }

  /** A moment on the clock of a city that was found before. */
  readonly timeIn = (code: string | null | undefined, time: Time): Time => {
    const zone = this.cityMap[code ?? '']?.timezone;
    return zone && time ? inZone(time, zone) : time;
  };
}
