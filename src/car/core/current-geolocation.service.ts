import { Injectable } from '@angular/core';

/** Where passengers were when their rides began. The poll sends it along. */
@Injectable({ providedIn: 'root' })
export class CurrentGeolocationService {
  /** By the order's id. */
  readonly currentGeolocation: Partial<Record<string, { passenger_clat: number; passenger_clng: number }>> = {};
}
