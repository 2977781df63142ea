import { Injectable, inject } from '@angular/core';
import { pick } from '@shared/pick';
import { dataOf } from '@shared/package-client';
import { urlPath } from '@shared/url-path';
import { CityClocksService } from '../city-clocks.service';
import { CFHttpService } from '../http/cf-http.service';
import { type Spending, spentOn, stateOf } from '../trade';
import {
  type BookingOrderSummary,
  type FlightOrderSummary,
  type HotelOrderSummary,
  type TrainOrderSummary,
} from './order-summary';

/** With both, the member of staff counts. */
export interface SummaryQuery {
  tripId?: string;
  staffId?: string;
}

const firstTen = { nowPage: 1, pageSize: 10 };

const conditionsOf = ({ tripId, staffId }: SummaryQuery) => (staffId ? { staffId, mark: 'home' } : { tripId });

/** The orders of a trip or of one person, short enough for the host to show without knowing the booking service. */
@Injectable({ providedIn: 'root' })
export class ExportHttpService {
  private readonly http = inject(CFHttpService);
  private readonly clocks = inject(CityClocksService);

  /** The first ten of each kind: trains, flights, hotels. It gives all of them or fails. */
  async concatOrderList(query: SummaryQuery): Promise<BookingOrderSummary[]> {
    const trains = await this.getTrainOrderByTripId(query);
    const flights = await this.getFlightOrderByTripId(query);
    const hotels = await this.getHotelOrderByTripId(query);
    return [...trains, ...flights, ...hotels];
  }

  async getTrainOrderByTripId(query: SummaryQuery): Promise<TrainOrderSummary[]> {
    const body = { ...firstTen, ...conditionsOf(query) };
    return trainOrderFormat(dataOf(await this.http.$httpPost<TrainOrders>(urlPath`/train/order/list`, body)));
  }

  async getFlightOrderByTripId(query: SummaryQuery): Promise<FlightOrderSummary[]> {
    const body = { ...firstTen, ...conditionsOf(query) };
    const reply = dataOf(await this.http.$httpPost<FlightOrders>(urlPath`/flight/order/list`, body));
    await Promise.all(reply?.list.map(({ flightOrderDetailVm }) => this.clocks.setFlight(flightOrderDetailVm)) ?? []);
    return flightOrderFormat(reply);
  }

  async getHotelOrderByTripId(query: SummaryQuery): Promise<HotelOrderSummary[]> {
    const body = {
      paginationOption: firstTen,
      sortOption: { sortField: 'bookingTime', sortLogic: 'desc' },
      conditions: conditionsOf(query),
    };
    const reply = dataOf(await this.http.$httpPost<HotelOrders>(urlPath`/hotel/order/list`, body));
    await Promise.all(reply?.resultData.map((order) => this.clocks.setStay(order)) ?? []);
    return hotelOrderFormat(reply);
  }
}

interface TicketReply {
  orderId: string;
  passengerName?: string;
}

type Stored<Summary> = Omit<Summary, 'state' | 'tickets'> & Omit<Spending, keyof Summary>;
type TrainOrders = {
  list: { masterOrderDetail: Stored<TrainOrderSummary>; orderDetails?: TicketReply[] | null }[];
} | null;
type FlightOrders = {
  list: { flightOrderDetailVm: Stored<FlightOrderSummary>; orderDetailVms?: TicketReply[] | null }[];
} | null;
type HotelOrders = {
  resultData: (Stored<HotelOrderSummary> & { customers?: { orderId: string; customerName?: string }[] | null })[];
} | null;

const ticketFields = ['orderStatus', 'orderId', 'payPrice', 'orderCategory'] as const;

const ticketsOf = (tickets: TicketReply[] | null | undefined) =>
  (tickets ?? []).map(({ orderId, passengerName: name }) => ({ orderId, name }));

function trainOrderFormat(reply: TrainOrders): TrainOrderSummary[] {
  const fields = ['arrivalPlace', 'departurePlace', 'departureTime', 'trainNo', ...ticketFields] as const;
  return (
    reply?.list.map(({ masterOrderDetail, orderDetails }) => ({
      ...pick(masterOrderDetail, ...fields),
      state: stateOf(masterOrderDetail),
      payPrice: spentOn(masterOrderDetail),
      tickets: ticketsOf(orderDetails),
    })) ?? []
  );
}

function flightOrderFormat(reply: FlightOrders): FlightOrderSummary[] {
  const fields = ['arrivalplace', 'departureplace', 'departureTime', 'flightNo', ...ticketFields] as const;
  return (
    reply?.list.map(({ flightOrderDetailVm, orderDetailVms }) => ({
      ...pick(flightOrderDetailVm, ...fields),
      state: stateOf(flightOrderDetailVm),
      payPrice: spentOn(flightOrderDetailVm),
      tickets: ticketsOf(orderDetailVms),
    })) ?? []
  );
}

function hotelOrderFormat(reply: HotelOrders): HotelOrderSummary[] {
  const stay = ['checkinTime', 'checkoutTime', 'hotelName', 'orderId', 'placeName'] as const;
  return (
    reply?.resultData.map((order) => ({
      ...pick(order, ...stay, 'orderState', 'payPrice', 'orderCategory'),
      state: stateOf({ ...order, orderStatus: order.orderState }),
      payPrice: spentOn({ ...order, orderStatus: order.orderState }),
      tickets: (order.customers ?? []).map(({ orderId, customerName: name }) => ({ orderId, name })),
    })) ?? []
  );
}
