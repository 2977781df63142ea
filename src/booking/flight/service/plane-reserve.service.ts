/*
 * Sends the requests for flight searches, cabin prices and new or changed orders. The two searches
 * combine their reply with a second source, city time zones or the airline's class names, and pass
 * both to the functions in `plane-formats`. Orders go out as they are given.
 */
import { Injectable, inject } from '@angular/core';
import { urlPath } from '@shared/url-path';
import { type JourneyQuery } from '../../core/booking-search';
import { CFHttpService } from '../../core/http/cf-http.service';
import { CityClocksService } from '../../core/city-clocks.service';
import { type FlightOrderRequest } from '../plane-detail/plane-form';
import { type PlaneCabin, type PlaneItem } from '../plane-records';
import { AirlineCacheService } from './airline-cache.service';
import { type CabinReply } from './plane-replies';
import { formatPlaneCabin, formatPlaneList } from './plane-formats';

export interface PlaneQuery extends JourneyQuery {
  /** Only for changing a ticket: the ticket's airline, and the number of its order. */
  airlineCode?: string;
  originalId?: string;
}

export interface CabinQuery {
  flightNo: string;
  companyId: '';
  /** City ids, not airport codes. */
  departureAirportCode: string;
  arrivalAirportCode: string;
  /** Midnight of the day in UTC, as ISO text. */
  date: string;
}

/** Searches flights and prices, and sends orders. `PlaneOrderService` handles existing orders. */
@Injectable({ providedIn: 'root' })
export class PlaneReserveService {
  private readonly http = inject(CFHttpService);
  private readonly airlines = inject(AirlineCacheService);
  private readonly clocks = inject(CityClocksService);

  async getPlaneList(query: PlaneQuery): Promise<PlaneItem[]> {
    // Not awaited yet, so the time zones are looked up while the flights are being requested. The
    // order of the two ids matters: the first zone is used for departures, the second for
    // arrivals.
    const zones = this.clocks.zonesOf(query.fromPlaceId, query.toPlaceId);
    return formatPlaneList(await this.http.query(urlPath`/flight/list`, query), await zones);
  }

  /**
   * `airlineCode` selects the airline whose class names are used; it is not part of the query for
   * the prices.
   */
  async getPlaneDetail(query: CabinQuery, airlineCode: string): Promise<PlaneCabin[]> {
    // Both requests run at the same time, and if either fails, the whole call rejects. Prices are
    // therefore not shown without the attempt to name their classes having succeeded.
    const [cabins, seatClasses] = await Promise.all([
      this.http.query<{ cabins?: CabinReply[] | null }[]>(urlPath`/flight/detail`, query),
      this.airlines.getAirlineSeat(airlineCode),
    ]);
    return formatPlaneCabin(cabins, seatClasses);
  }

  createPlaneOrder(order: FlightOrderRequest): Promise<{ tradeId: string }> {
    return this.http.change<{ tradeId: string }>(urlPath`/flight/order/create`, order);
  }

  /**
   * Takes the same kind of request as a new order; only the path tells the service that a ticket
   * is to be changed.
   */
  createPlaneChangeOrder(order: FlightOrderRequest): Promise<{ tradeId: string }> {
    return this.http.change<{ tradeId: string }>(urlPath`/flight/order/change`, order);
  }
}
