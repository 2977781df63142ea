/*
 * Lists bookings of flights, trains and hotels: those of one trip, those of the person who asks,
 * and that person's issued tickets on a route. The last two start from `bookingsOf`, which joins
 * each order to its trip detail. The order knows what was booked, while the detail has the status,
 * the route and the time of the last change. Times are sent as China's local time without an
 * offset.
 */
import { EOrderStatus, EOrderStatus2Text } from '@models/trip/trip.enums';
import { type Context } from '../core/context';
import { type Row } from '../core/database';
import { type Routes } from '../core/parts';
import { type HttpRequest } from '../core/router';
import { orders, type Order } from '../data/orders';
import { tripDetails, tripPlans } from '../data/trips/plans';

interface OrderQuery {
  /**
   * "updatetime" puts the latest change first; "desc" and "asc" sort by departure, or by check-in
   * for a hotel.
   */
  states: EOrderStatus[];
  /** By the time of the last change, or by the day of departure. */
  sortBy: 'updatetime' | 'desc' | 'asc';
  pageIndex: number;
  pageSize: number;
}

export default {
  /** All bookings of a trip, by kind. */
  'GET /chengfan-tmc/order/trip/:id': ({ db, company }, { params }) => {
    // An unknown trip and one of another company both give three empty lists, so the reply doesn't
    // tell them apart.
    const isOurs = db.table(tripPlans).get(params['id'])?.companyId === company.id;
    const found = isOurs ? db.table(orders).find({ where: { tripPlanId: params['id'] } }) : [];
    // An order without a flight adds an empty list, which `flatMap` drops, so each list has just
    // its own kind.
    return {
      flightOrders: found.flatMap(({ flight }) => flight ?? []),
      trainOrders: found.flatMap(({ train }) => train ?? []),
      hotelOrders: found.flatMap(({ hotel }) => hotel ?? []),
    };
  },

  /** The bookings of the person who asks, page by page. */
  'POST /api/v1/order/manage/trip/getOrderListByStaffid': (context, { body }: HttpRequest<OrderQuery>) => {
    const { states, sortBy, pageIndex = 1, pageSize = 20 } = body;
    const direction = sortBy === 'asc' ? 1 : -1;
    const time = ({ order, detail }: Booking) =>
      (sortBy === 'updatetime' ? detail.updatedAt : startOf(order)).getTime();
    // Filtering and sorting come before the slice, so pages are cut from the finished list. Pages
    // count from 1: page 2 of 20 takes the items at index 20 to 39.
    return bookingsOf(context)
      .filter(({ detail }) => states.includes(detail.reserveStatus))
      .sort((a, b) => direction * (time(a) - time(b)))
      .slice((pageIndex - 1) * pageSize, pageIndex * pageSize)
      .map(({ order: { tripDetailId, orderNo, flight, train, hotel }, detail }) => ({
        tripDetailId,
        orderNo,
        type: flight ? 'flight' : train ? 'train' : 'hotel',
        orderStatus: EOrderStatus2Text[detail.reserveStatus],
        departTime: (flight ?? train) && localTime((flight ?? train)!.departureTime),
        flightNo: flight?.flightNo,
        trainNo: train?.trainNo,
        hotelName: hotel?.hotelName,
      }));
  },

  /** The person's tickets for a route that were issued and not used. */
  'POST /api/v1/order/tmc/changeRemind': (
    context,
    { body: { depCode, arrCode } }: HttpRequest<{ depCode: string; arrCode: string }>,
  ) =>
    bookingsOf(context).flatMap(({ order: { flight }, detail: { reserveStatus, budgetInfo } }) => {
      // The route is compared with the places in the trip's budget, not with the airports of the
      // flight.
      const isOnRoute = budgetInfo.rawDepartPlace === depCode && budgetInfo.rawArrPlace === arrCode;
      if (!flight || !isOnRoute || reserveStatus !== EOrderStatus.SUCCESS) return [];
      // The local text "2019-01-31T08:30" splits into the date "2019-01-31" and the time "08:30".
      const [depDate, depTime] = localTime(flight.departureTime).split('T');
      const [arrDate, arrTime] = localTime(flight.arrivalTime).split('T');
      return {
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

type Booking = ReturnType<typeof bookingsOf>[number];

function bookingsOf({ db, staff }: Context) {
  return db
    .table(orders)
    .find({ where: { staffId: staff.id } })
    .map((order) => ({ order, detail: db.table(tripDetails).need(order.tripDetailId) }));
}

/**
 * An order without any time counts as 1970, so it comes last when the latest are first.
 */
const startOf = ({ flight, train, hotel }: Row<Order>): Date =>
  (flight ?? train)?.departureTime ?? hotel?.checkinTime ?? new Date(0);

/** What China's clocks show, as "2019-01-31T08:30". */
const localTime = (time: Date): string => new Date(time.getTime() + 8 * 60 * 60 * 1000).toISOString().slice(0, 16);
