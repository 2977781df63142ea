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

/** The times of a stay. The service may leave the city's id out. */
interface Stay {
  placeId?: string;
  checkinTime?: Time;
  checkoutTime?: Time;
}

/** Knows by which clocks a flight leaves and arrives, and guests come and go. A city that can't be looked up has the app's. */
@Injectable({ providedIn: 'root' })
export class CityClocksService {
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

  /** Puts the times of a flight on the clocks of its cities, on which they stay wherever they are shown. */
  async setFlight<Flight extends Journey>(flight: Flight): Promise<Flight> {
    const [from, to] = await this.zonesOf(flight.departureplaceCode, flight.arrivalplaceCode);
    const { departureTime, arrivalTime } = flight;
    return Object.assign(flight, {
      departureTime: inZone(departureTime, from),
      ...(arrivalTime && { arrivalTime: inZone(arrivalTime, to) }),
    });
  }

  /** Puts the times of a stay on the clock of its city. Gives the zone, for what else is told of it. */
  async setStay(stay: Stay): Promise<string | undefined> {
    const [zone] = await this.zonesOf(stay.placeId);
    if (stay.checkinTime) stay.checkinTime = inZone(stay.checkinTime, zone);
    if (stay.checkoutTime) stay.checkoutTime = inZone(stay.checkoutTime, zone);
    return zone;
  }
}
