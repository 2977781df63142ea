import { Injectable, inject } from '@angular/core';
import { type Time, inZone } from '@shared/dates';
import { ConfigService } from './config.service';

/** The place codes are city ids. */
interface Journey {
  departureplaceCode?: string;
  arrivalplaceCode?: string;
  departureTime: Time;
  arrivalTime?: Time;
}

/** `placeId` is the city's id. */
interface Stay {
  placeId?: string;
  checkinTime?: Time;
  checkoutTime?: Time;
}

/**
 * Converts the times of flights and stays to the time zones of their cities. If a city can't be looked up, the app's
 * time zone is used.
 */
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

  /** Changes `flight` itself, so every screen shows its times in the time zones of its cities. */
  async setFlight<Flight extends Journey>(flight: Flight): Promise<Flight> {
    const [from, to] = await this.zonesOf(flight.departureplaceCode, flight.arrivalplaceCode);
    const { departureTime, arrivalTime } = flight;
    return Object.assign(flight, {
      departureTime: inZone(departureTime, from),
      ...(arrivalTime && { arrivalTime: inZone(arrivalTime, to) }),
    });
  }

  /**
   * Converts the check-in and check-out times. Returns the city's time zone, so the caller can also convert the date of
   * each night.
   */
  async setStay(stay: Stay): Promise<string | undefined> {
    const [zone] = await this.zonesOf(stay.placeId);
    if (stay.checkinTime) stay.checkinTime = inZone(stay.checkinTime, zone);
    if (stay.checkoutTime) stay.checkoutTime = inZone(stay.checkoutTime, zone);
    return zone;
  }
}
