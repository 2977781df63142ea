/*
 * Turns the flight service's replies about orders into the records that the order pages show.
 * There is one formatter for a single passenger's order and one for a whole booking, and both
 * build the flight's line with `lineOf`, which parses the JSON text of `flightDetail`. They spread
 * the reply first and write the derived fields after it, so the derived fields replace those of
 * the same name.
 */
import { asRecord } from '@shared/as-record';
import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';
import { pick } from '@shared/pick';
import { certificateTypeOf } from '../../core/booking.enums';
import { EPlaneFeeType } from '../../core/order.enums';
import { type PlaneLine } from '../../core/plane-line';
import {
  type OrderTerms,
  type OrderedFlight,
  type PlaneOrderDetail,
  type PlaneOrderFees,
  type PlaneReserveDetail,
  type TicketHolder,
} from './plane-orders';

/** The service sends `flightDetail` as JSON text. */
type SentFlight = OrderedFlight & { flightDetail?: string | null };

export interface OrderReply extends Omit<PlaneOrderDetail, 'tmcFlightOrderFeeEntity' | 'flightList'>, SentFlight {
  tmcFlightOrderFeeList?: { feeType: string; payPrice: Yuan }[] | null;
}

export interface BookingReply {
  flightOrderDetailVm: SentFlight & OrderTerms & PlaneOrderFees & { bookingTime: Time };
  orderDetailVms: (TicketHolder & { orderId: string; orderStatus: number })[];
}

/** The fields of an order that `plan-line` shows. */
export function lineOf(flight: SentFlight) {
  // The names cross over here: `departureName` is the city, while `departurePlaceName` is the
  // airport.
  return {
    ...pick(flight, 'departureTime', 'departurePlaceName', 'departurePlaceTerminal'),
    ...pick(flight, 'arrivalTime', 'arrivalPlaceName', 'arrivalPlaceTerminal'),
    departureName: flight.departureplace,
    arrivalName: flight.arrivalplace,
    flightDetail: asRecord<NonNullable<PlaneLine['flightDetail']>>(flight.flightDetail),
  };
}

/**
 * Fees of a type that has no entry here are dropped by `formatReserveOrderDetail`.
 */
const feeNames = new Map<string, keyof PlaneOrderFees>([
  [EPlaneFeeType.service, 'service'],
  [EPlaneFeeType.procedures, 'poundage'],
  [EPlaneFeeType.taxation, 'tax'],
  [EPlaneFeeType.payment, 'payPrice'],
  [EPlaneFeeType.ticket, 'ticketPrice'],
  [EPlaneFeeType.refundPrice, 'refundPrice'],
  [EPlaneFeeType.fuel, 'fuel'],
  [EPlaneFeeType.construction, 'mantainace'],
  [EPlaneFeeType.discount, 'discount'],
]);

export function formatReserveOrderDetail(order: OrderReply): PlaneOrderDetail {
  const fees: PlaneOrderFees = {};
  // A null or missing list leaves every fee undefined, which means unknown rather than 0. If a
  // type occurs twice, the later amount wins.
  for (const { feeType, payPrice } of order.tmcFlightOrderFeeList ?? []) {
    const name = feeNames.get(feeType);
    if (name) fees[name] = payPrice;
  }
  // The fees go into the line but not over the order's own fields. If the order has `payPrice`
  // 1200 and its fee list has a payment of 200, the result keeps 1200 and `flightList[0].payPrice`
  // is 200.
  return {
    ...order,
    tripId: order.tripId ?? '',
    tripDetailId: order.tripDetailId ?? '',
    tmcFlightOrderFeeEntity: fees,
    flightList: [{ ...lineOf(order), ...pick(order, 'departureplaceCode', 'arrivalplaceCode'), ...fees }],
  };
}

export function formatReserveDetail({
  flightOrderDetailVm: booking,
  orderDetailVms,
}: BookingReply): PlaneReserveDetail {
  // `lineOf` has to follow the spread, otherwise the raw JSON text would replace the parsed
  // `flightDetail`.
  return {
    ...booking,
    ...lineOf(booking),
    operationTime: booking.bookingTime,
    contact: { name: booking.contactName, phoneNumber: booking.contactNumber },
    orderList: orderDetailVms.map((ticket) => ({
      ...pick(ticket, 'orderId', 'orderStatus', 'passengerName', 'ticketNo'),
      phoneNumber: ticket.passengerPhone,
      idCard: ticket.passengerCertNumber,
      cardType: certificateTypeOf(ticket.passengerCertType),
    })),
  };
}
