import { Injectable, inject } from '@angular/core';
import { OrderService } from '@api/http/rest.services';
import { CityService } from '@app/services/city.service';
import { type Time } from '@shared/dates';
import { urlPath } from '@shared/url-path';

interface JourneyOrder {
  departureTime?: Time;
  arrivalTime?: Time;
}

export interface FlightFacts {
  aircraft?: { code?: string; shape?: string } | null;
  hasBreakfast?: boolean;
  codeShare?: boolean;
}

export interface FlightOrder extends JourneyOrder {
  airlineName?: string;
  flightNo?: string;
  /** Cities. The service spells these names without a capital P. */
  departureplace?: string;
  arrivalplace?: string;
  departureplaceCode?: string;
  arrivalplaceCode?: string;
  /** Airports. */
  departurePlaceName?: string;
  arrivalPlaceName?: string;
  departurePlaceTerminal?: string;
  arrivalPlaceTerminal?: string;
  cabinLevel?: string;
  cabinCode?: string;
  /** A record or its JSON text. */
  flightDetail?: FlightFacts | string | null;
}

interface TrainOrder extends JourneyOrder {
  trainNo?: string;
  departureStation?: string;
  arrivalStation?: string;
}

interface HotelOrder {
  placeId?: string;
  checkinTime?: Time;
  checkoutTime?: Time;
  /** The number of nights. */
  quantity?: number;
  roomType?: string;
  hotelName?: string;
  hotelAddress?: string;
  roomProductTypeName?: string;
  bedTypeName?: string;
}

export interface TripOrders {
  flightOrders?: FlightOrder[] | null;
  trainOrders?: TrainOrder[] | null;
  hotelOrders?: HotelOrder[] | null;
}

/**
 * Bookings by trip id, requested before the component that shows them exists. The component removes the entry that it
 * uses.
 */
export type PrefetchedOrders = Map<string, Promise<TripOrders>>;

/** The service sends "--" if the airport has only one terminal. */
const terminal = (name?: string) => (name === '--' ? undefined : name);

@Injectable({ providedIn: 'root' })
export class TripOrdersService {
  private readonly orders = inject(OrderService);
  private readonly cities = inject(CityService);

  /** The times of flights and hotel stays are in the time zones of their cities. */
  async ordersOf(tripId: string): Promise<TripOrders> {
    const path = urlPath`/chengfan-tmc/order/trip/${tripId}`;
    const orders = await this.orders.getOrder<TripOrders | null>(path);
    if (!orders) throw new Error('The booking service has answered without a body');
    const flights = orders.flightOrders ?? [];
    const stays = orders.hotelOrders ?? [];
    await this.cities.prepare([
      ...flights.flatMap((flight) => [flight.departureplaceCode, flight.arrivalplaceCode]),
      ...stays.map(({ placeId }) => placeId),
    ]);
    for (const flight of flights) {
      flight.departureTime = this.cities.timeIn(flight.departureplaceCode, flight.departureTime);
      flight.arrivalTime = this.cities.timeIn(flight.arrivalplaceCode, flight.arrivalTime);
      flight.departurePlaceTerminal = terminal(flight.departurePlaceTerminal);
      flight.arrivalPlaceTerminal = terminal(flight.arrivalPlaceTerminal);
    }
    for (const stay of stays) {
      stay.checkinTime = this.cities.timeIn(stay.placeId, stay.checkinTime);
      stay.checkoutTime = this.cities.timeIn(stay.placeId, stay.checkoutTime);
    }
    return orders;
  }
}
