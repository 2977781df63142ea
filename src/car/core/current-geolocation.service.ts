import { Injectable } from '@angular/core';

/** The passengers' positions at the start of their rides. `OrderStatusEmitterService` sends them to the car service. */
@Injectable({ providedIn: 'root' })
export class CurrentGeolocationService {
  /** The keys are order ids. */
  readonly currentGeolocation: Partial<Record<string, { passenger_clat: number; passenger_clng: number }>> = {};
}
