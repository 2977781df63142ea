/*
 * Answers three questions about orders: what a trip contains, which bookings the caller has in
 * given states, and which issued flights the caller has on a route. The first reads the orders of
 * the trip and checks each with `mayRead`. The other two start from `bookingsOf`, which pairs
 * every booked trip detail of the caller with its order, and they judge the state by that detail.
 */
import { EOrderStatus, EOrderStatus2Text } from '@models/trip/trip.enums';
import { type Context } from '../../access/context';
import { type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { mayRead } from '../../rules/orders/book';
import { isPending, isValid } from '../../rules/orders/booking';
import { orderOfItem } from '../../rules/orders/trip-items';
import { type Order, orders, State } from '../../tables/orders';
import { tripDetails } from '../../tables/trips/plans';
import { categoryOf, startOf } from '../../world/products';
import { localTime } from './wire';

interface OrderQuery {
  /**
   * Compared with `reserveStatus` of the trip detail, not with the status of the order.
   */
  states: EOrderStatus[];
  /** By the last change ("updatetime"), or by departure ("asc", "desc"). */
  sortBy: 'updatetime' | 'desc' | 'asc';
  /**
   * Counted from 1, unlike the pages of recommended offers. The handler uses page 1 and 20 entries
   * if these are missing.
   */
  pageIndex: number;
  pageSize: number;
}

export default {
  /** Only paid orders. A booking for several travellers appears once. */
  'GET /chengfan-tmc/order/trip/:id': (context, { params }) => {
    const live = context.db
      .table(orders)
      .find({ where: { tripId: params['id'] } })
      .filter((order) => mayRead(context, order) && (isValid(order) || isBeingIssued(order)));
    // The map keeps the last order of each booking, at the place of the first. Orders of the
    // bookings A, B, A give the second A, then B.
    const found = [...new Map(live.map((order) => [order.bookingNo, order])).values()];
    // Each `flatMap` drops the orders that lack its product, so an order appears only under what
    // it contains.
    return {
      flightOrders: found.flatMap(({ flight }) => flight ?? []),
      trainOrders: found.flatMap(({ train }) => train ?? []),
      hotelOrders: found.flatMap(({ hotel }) => (hotel ? { ...hotel, quantity: hotel.dayPrice.length } : [])),
    };
  },

  'POST /api/v1/order/manage/trip/getOrderListByStaffid': (context, { body }: HttpRequest<OrderQuery>) => {
    const { states, sortBy, pageIndex = 1, pageSize = 20 } = body;
    // Everything except "asc" sorts the latest first, including "updatetime".
    const direction = sortBy === 'asc' ? 1 : -1;
    const time = ({ order, detail }: Booking) =>
      (sortBy === 'updatetime' ? detail.updatedAt : startOf(order)).getTime();
    // Filtering and sorting must come before the cut, or pages would have gaps. Page 2 with 20
    // entries takes the indexes 20 to 39, and a page beyond the end is empty.
    return bookingsOf(context)
      .filter(({ detail }) => states.includes(detail.reserveStatus))
      .sort((a, b) => direction * (time(a) - time(b)))
      .slice((pageIndex - 1) * pageSize, pageIndex * pageSize)
      .map(({ order, order: { flight, train, hotel }, detail }) => ({
        tripDetailId: detail.id,
        orderNo: order.id,
        type: categoryOf(order),
        orderStatus: EOrderStatus2Text[detail.reserveStatus],
        departTime: (flight ?? train) && localTime((flight ?? train)!.departureTime),
        flightNo: flight?.flightNo,
        trainNo: train?.trainNo,
        hotelName: hotel?.hotelName,
      }));
  },

  /** The caller's issued flight tickets on this route. */
  'POST /api/v1/order/tmc/changeRemind': (
    context,
    { body: { depCode, arrCode } }: HttpRequest<{ depCode: string; arrCode: string }>,
  ) =>
    bookingsOf(context).flatMap(({ order: { id, flight }, detail: { reserveStatus } }) => {
      const isOnRoute = flight?.departureplaceCode === depCode && flight?.arrivalplaceCode === arrCode;
      // The test for `flight` isn't redundant. Without a flight, both codes are undefined, and
      // they would equal codes that are missing in the request.
      if (!flight || !isOnRoute || reserveStatus !== EOrderStatus.SUCCESS) return [];
      const [depDate, depTime] = localTime(flight.departureTime).split('T');
      const [arrDate, arrTime] = localTime(flight.arrivalTime).split('T');
      return {
        orderNo: id,
        orderType: 'order',
        ...{ depDate, depTime, arrDate, arrTime },
        airCompany: flight.airlineName,
        planeMode: flight.flightDetail.aircraft.code,
        carrier: '',
        cnLevel: flight.cabinLevel,
        enLevel: flight.cabinCode,
        eat: flight.flightDetail.hasBreakfast,
      };
    }),
} satisfies Routes;

/** False for the change of a ticket, because the old ticket is still valid. */
const isBeingIssued = (order: Order): boolean =>
  isPending(order) && order.kind !== 'change' && order.payStatus === State.PAID;

type Booking = ReturnType<typeof bookingsOf>[number];

/** The journeys and stays that the caller has booked, with their orders. */
function bookingsOf({ db, staff }: Context) {
  // Several orders can belong to one trip detail, for example those of travellers booked together.
  // The set reduces them to one lookup, and orders without a detail add nothing. `orderOfItem`
  // then picks the order that stands for the detail. If it finds none, the detail is left out.
  const own = db.table(orders).find({ where: { staffId: staff.id } });
  return [...new Set(own.flatMap(({ tripDetailId }) => tripDetailId || []))].flatMap((id) => {
    const order = orderOfItem(db, id);
    return order ? { order, detail: db.table(tripDetails).need(id) } : [];
  });
}
