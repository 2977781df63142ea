import { type EPayType } from '@models/trip/invoice.enums';
import { type CertificateCode } from '../../src/booking/core/booking.enums';
import { EOtherOrderStatus, EplaneOrderStatus, type OrderKind } from '../../src/booking/core/order.enums';
import { table } from '../core/database';
import { type Flight, type Product } from '../world/products';

/** All states of orders and of their payment. */
export const State = { ...EplaneOrderStatus, ...EOtherOrderStatus };
export type State = EplaneOrderStatus | EOtherOrderStatus;

export interface Traveller {
  /** The id of the staff record or the external contact. */
  id: string;
  name: string;
  phone: string;
  certType?: CertificateCode;
  certNumber?: string;
}

/** In yuan, for one person. */
export interface Price {
  /** The fare, or the room's price for all nights. */
  ticket: number;
  fuel?: number;
  construction?: number;
}

/** A ticket or room that a supplier sells, with its terms. */
export interface Offer extends Product {
  price: Price;
  /** The supplier's code, such as "meiya" or "ctrip". */
  supplier: string;
  /** The rules for refunds and changes, as a text for the user. */
  rules: string;
  /** False: the order can't be refunded. */
  allowsReturn?: boolean;
  /** In yuan. Default: 10 % of the fare for a flight, 5 % for a train, nothing for a room. */
  refundFee?: number;
  changeFee?: number;
  /** Only for rooms: the fee for cancelling after this time. */
  lateRefund?: { from: Date; fee: number };
  /** Only for flights: the airline asks for this fare instead when it is about to issue the ticket. */
  newFare?: number;
}

/** An order as the user submits it, for one or more travellers. */
export interface Booking extends Offer {
  travellers: Traveller[];
  contact: { name: string; phone: string; email?: string };
  /** Empty if the order belongs to no trip. */
  tripId?: string;
  tripDetailId?: string;
  /** Who pays, the reason for the trip and for spending more than the budget, as the app has sent them. */
  notes?: object;
}

/** The ticket or room of one person, a change of it, or its refund. `id` is the order number. */
export interface Order extends Omit<Booking, 'travellers'> {
  id: string;
  kind: OrderKind;
  status: State;
  payStatus: State;
  companyId: string;
  /** The staff member who has booked. */
  staffId: string;
  traveller: Traveller;
  /** The number of the booking. Orders that were booked together have the same `bookingNo`. */
  bookingNo: string;
  /**
   * The number of the first order in this order's history. All changes and refunds of that order have the same
   * `firstNo`.
   */
  firstNo: string;
  /** The number of the order that this one changes or refunds. */
  originNo?: string;
  /** The number of this order's refund. Lists show the refund instead of the order. */
  refundNo?: string;
  /** The id of the payment. Absent for refunds. */
  tradeId?: string;
  payType?: EPayType;
  /** In yuan: the price, or the money that a refund returns. Null until the supplier has decided on the refund. */
  amount: number | null;
  /**
   * The fee for a change or refund. For a change, `amount` includes the fee. For a refund, the fee is already deducted
   * from `amount`.
   */
  fee: number;
  /** The fare that was booked, until the user has accepted or refused a changed fare. */
  oldFare?: number;
  ticketNo?: string;
  seatNum?: string;
  /** After the trip was modified: the id of the journey or stay in the old trip for which the order was booked. */
  madeFor?: string;
  /**
   * Set if the order no longer fits after its trip was modified: the time or place is wrong, or the traveller doesn't
   * take part any more. The trip still includes the order's cost, but counts as not booked.
   */
  misses?: 'time' | 'place' | 'person';
  /** The traveller's reason for a change or refund. */
  reason?: string;
  outcome?: Outcome;
  /** The supplier will refuse the next change or refund of this order. */
  willBeRefused?: boolean;
}

/** The result of a refund or change. The order's page announces it until the user has read it. */
export interface Outcome {
  frontType: 'return' | 'change';
  result: 'success' | 'fail';
  isRead: boolean;
  explain?: string;
  /** The flight that the user wanted to change to. */
  flight?: Flight;
}

/**
 * All orders for flights, trains and hotels. Write with `addOrder` and `changeOrder` only: they also update the trip.
 */
export const orders = table<Order>('BookingOrder');
