import { Injectable, inject } from '@angular/core';
import { type Time, inZone } from '@shared/dates';
import { ConfigService } from './config.service';

/** A flight between two cities, which are named by their ids. */
interface Journey {
  departureplaceCode?: string;
  arrivalplaceCode?: string;
  departureTime: Time;
  arrivalTime?: Time;
}

/** Knows by which clocks a flight leaves and arrives. A city that can't be looked up has the app's. */
@Injectable({ providedIn: 'root' })
export class FlightClocksService {
  private readonly config = inject(ConfigService);

  zonesOf(...cities: (string | undefined)[]): Promise<(string | undefined)[]> {
    return Promise.all(
      cities.map(
        (id) =>
          id &&
          this.config.getCityInfo(id).then(
            (city) => city?.timezone,
            () => '',
          ),
      ),
    );
  }

  /** Puts the times of a flight on those clocks, on which they stay wherever they are shown. */
  async set<Flight extends Journey>(flight: Flight): Promise<Flight> {
    const [from, to] = await this.zonesOf(flight.departureplaceCode, flight.arrivalplaceCode);
    const { departureTime, arrivalTime } = flight;
    return Object.assign(flight, {
      departureTime: inZone(departureTime, from),
      ...(arrivalTime && { arrivalTime: inZone(arrivalTime, to) }),
    });
  }
}
