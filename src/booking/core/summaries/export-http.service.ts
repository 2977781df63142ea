/*
 * Asks the booking service for train, flight and hotel orders and converts the replies into one of
 * two shapes. `concatOrderList` returns summaries with a few chosen fields, loaded one kind after
 * another. `getTripOrders` returns whole orders with their places and tickets, loaded in parallel,
 * in the form that `withoutTicket` compares with travellers. No orders are kept between calls. In
 * the summaries, the times of flights and stays must be set to their cities' clocks before the
 * fields are copied.
 */
import { Injectable, inject } from '@angular/core';
import { type BookingKind, allKinds } from '@shared/booking-kinds';
import { pick } from '@shared/pick';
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
import { type TripOrder } from './trip-tickets';

/** If both ids are given, only `staffId` is used. */
export interface SummaryQuery {
  tripId?: string;
  staffId?: string;
}

const firstTen = { nowPage: 1, pageSize: 10 };
/**
 * No code here asks for a second page, so this is also the limit for each kind of order of a trip.
 */
const firstHundred = { nowPage: 1, pageSize: 100 };

/**
 * An empty `staffId` counts as missing, so the query then falls back to `tripId`.
 */
const conditionsOf = ({ tripId, staffId }: SummaryQuery) => (staffId ? { staffId, mark: 'home' } : { tripId });

/**
 * Hotels take paging, sorting and conditions as nested objects, while trains and flights take the
 * page and the conditions side by side. The sorting matters because only ten orders are requested.
 */
const stayQuery = (query: SummaryQuery) => ({
  paginationOption: firstTen,
  sortOption: { sortField: 'bookingTime', sortLogic: 'desc' },
  conditions: conditionsOf(query),
});

/** Loads short summaries of orders for the host app, which doesn't know the booking service. */
@Injectable({ providedIn: 'root' })
export class ExportHttpService {
  private readonly http = inject(CFHttpService);
  private readonly clocks = inject(CityClocksService);

  /**
   * The `Record` type makes the compiler demand a loader for each booking kind. Here a missing
   * list means no orders, whereas the summary methods accept only a null reply as empty and reject
   * if the list is missing.
   */
  private readonly ofTrip: Record<BookingKind, (tripId: string) => Promise<TripOrder[]>> = {
    train: async (tripId) => {
      const reply = await this.http.query<TrainOrders>(urlPath`/train/order/list`, { ...firstHundred, tripId });
      return (reply?.list ?? []).map(({ masterOrderDetail: order, orderDetails }) =>
        tripOrder('train', order, [order.departurePlace, order.arrivalPlace], orderDetails),
      );
    },
    plane: async (tripId) => {
      const reply = await this.http.query<FlightOrders>(urlPath`/flight/order/list`, { ...firstHundred, tripId });
      return (reply?.list ?? []).map(({ flightOrderDetailVm: order, orderDetailVms }) =>
        tripOrder('plane', order, [order.departureplace, order.arrivalplace], orderDetailVms),
      );
    },
    hotel: async (tripId) => {
      // `paginationOption` must come after the spread, or the page size of 10 from `stayQuery`
      // would win.
      const body = { ...stayQuery({ tripId }), paginationOption: firstHundred };
      const reply = await this.http.query<HotelOrders>(urlPath`/hotel/order/list`, body);
      return (reply?.resultData ?? []).map(({ customers, customerName, ...order }) => {
        // Renames the guests' fields to those of `TicketReply`, which `tripOrder` reads. Without
        // `customers` this is undefined, and `tripOrder` uses the names in `customerName`.
        const guests = customers?.map(({ customerName: passengerName, customerPhone: passengerPhone, orderId }) => {
          return { orderId, passengerName, passengerPhone };
        });
        // A hotel order has its state in `orderState`, but `stateOf` reads `orderStatus`. Without
        // this copy, a room would have no state and couldn't count as booked.
        const stay = { ...order, orderStatus: order.orderState, passengerName: customerName };
        return tripOrder('hotel', stay, [order.placeName], guests);
      });
    },
  };

  /**
   * Each request waits for the one before. If one fails, the later ones aren't sent and the whole
   * call rejects, so the caller never gets a partial list.
   */
  async concatOrderList(query: SummaryQuery): Promise<BookingOrderSummary[]> {
    const trains = await this.getTrainOrderByTripId(query);
    const flights = await this.getFlightOrderByTripId(query);
    const hotels = await this.getHotelOrderByTripId(query);
    return [...trains, ...flights, ...hotels];
  }

  /**
   * The result follows the order of `kinds`, whichever reply comes first. One failed request
   * rejects the whole call.
   */
  async getTripOrders(tripId: string, kinds: readonly BookingKind[] = allKinds): Promise<TripOrder[]> {
    return (await Promise.all(kinds.map((kind) => this.ofTrip[kind](tripId)))).flat();
  }

  async getTrainOrderByTripId(query: SummaryQuery): Promise<TrainOrderSummary[]> {
    const body = { ...firstTen, ...conditionsOf(query) };
    return trainOrderFormat(await this.http.query<TrainOrders>(urlPath`/train/order/list`, body));
  }

  async getFlightOrderByTripId(query: SummaryQuery): Promise<FlightOrderSummary[]> {
    const body = { ...firstTen, ...conditionsOf(query) };
    const reply = await this.http.query<FlightOrders>(urlPath`/flight/order/list`, body);
    // `setFlight` changes the order itself, and its result isn't used. It must finish before
    // `flightOrderFormat` copies `departureTime`, or the summary would show the time as the
    // service sent it.
    await Promise.all(reply?.list.map(({ flightOrderDetailVm }) => this.clocks.setFlight(flightOrderDetailVm)) ?? []);
    return flightOrderFormat(reply);
  }

  async getHotelOrderByTripId(query: SummaryQuery): Promise<HotelOrderSummary[]> {
    const reply = await this.http.query<HotelOrders>(urlPath`/hotel/order/list`, stayQuery(query));
    // As with flights, `setStay` must have adjusted the times in place before they are copied.
    await Promise.all(reply?.resultData.map((order) => this.clocks.setStay(order)) ?? []);
    return hotelOrderFormat(reply);
  }
}

interface TicketReply {
  orderId: string;
  orderStatus?: number | null;
  passengerName?: string;
  passengerPhone?: string;
}

/** A stored order. `passengerName` has the names of all travellers in one text. */
type Stored<Summary> = Omit<Summary, 'state' | 'tickets'> &
  Omit<Spending, keyof Summary> & { tripDetailId?: string | null; passengerName?: string | null };
type TrainOrders = {
  list: { masterOrderDetail: Stored<TrainOrderSummary>; orderDetails?: TicketReply[] | null }[];
} | null;
type FlightOrders = {
  list: { flightOrderDetailVm: Stored<FlightOrderSummary>; orderDetailVms?: TicketReply[] | null }[];
} | null;
type HotelOrders = {
  resultData: (Stored<HotelOrderSummary> & {
    customerName?: string | null;
    customers?: { orderId: string; customerName?: string; customerPhone?: string }[] | null;
  })[];
} | null;

/**
 * Keeps all fields of the order, because the later checks need its payment and state. `kind` and
 * `places` come after the spread, so they replace fields of the same name.
 */
function tripOrder(
  kind: BookingKind,
  order: Spending & { orderId: string; tripDetailId?: string | null; passengerName?: string | null },
  places: string[],
  tickets: TicketReply[] | null | undefined,
): TripOrder {
  // "林晓舟,李娜娜" becomes two tickets, both with the number of the order. They have no phone number,
  // so they can only be matched by name.
  const names = order.passengerName
    ?.split(/[,，、]/)
    .map((passengerName) => ({ orderId: order.orderId, passengerName }));
  // An empty list is treated like a missing one. Real tickets are preferred, because they can have
  // their own number, state and phone number.
  const each: Partial<TicketReply>[] = tickets?.length ? tickets : (names ?? []);
  return {
    ...order,
    kind,
    places,
    tickets: each.map(({ passengerName: name, passengerPhone: mobile, ...ticket }) => ({ ...ticket, name, mobile })),
  };
}

const ticketFields = ['orderStatus', 'orderId', 'payPrice', 'orderCategory'] as const;

/**
 * Copies only the number and the name, so that phone and document numbers don't reach the host
 * app.
 */
const ticketsOf = (tickets: TicketReply[] | null | undefined) =>
  (tickets ?? []).map(({ orderId, passengerName: name }) => ({ orderId, name }));

/**
 * `payPrice` must come after the picked fields, because it replaces the price from the service
 * with the amount spent. A returned ticket with a price of 489 and a fee of 75 gets 75.
 */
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

/**
 * `stateOf` and `spentOn` get a copy with `orderStatus`, while the summary keeps the name
 * `orderState`. For example, `orderState` 12 gives the state 已确认.
 */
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
