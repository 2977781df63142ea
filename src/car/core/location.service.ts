import { Injectable } from '@angular/core';
import { type CarCity } from './host-config';

type CityListener = (city: CarCity) => void;

export const noCity = (): CarCity => ({ id: '', name: '', latitude: 0, longitude: 0, timezone: '' });

/** The city in which the user calls cars. It stays until the app is closed. */
@Injectable({ providedIn: 'root' })
export class LocationService {
  private city = noCity();
  private readonly listeners = new Set<CityListener>();

  getCurrentCity(): CarCity {
    if (!this.hasSetCurrentCity()) throw new Error('当前城市未设置!');
    return this.city;
  }

  hasSetCurrentCity(): boolean {
    return !!this.city.id;
  }

  /** Resolves as soon as a current city is set. */
  cityToUse(): Promise<CarCity> {
    if (this.hasSetCurrentCity()) return Promise.resolve(this.city);
    return new Promise((resolve) => {
      const take = (city: CarCity) => {
        this.off(take);
        resolve(city);
      };
      this.on(take);
    });
  }

  setCurrentCity(city: CarCity): void {
    this.city = city;
    for (const listener of [...this.listeners]) {
      try {
        listener(city);
      } catch (error) {
        console.error('emit msg error', error);
      }
    }
  }

  on(listener: CityListener): void {
    this.listeners.add(listener);
  }

  off(listener: CityListener): void {
    this.listeners.delete(listener);
  }
}
