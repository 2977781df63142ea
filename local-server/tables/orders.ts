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
  /** Such as "meiya" or "ctrip". */
  supplier: string;
  /** For refunds and changes, as a text for the user. */
  rules: string;
  /** False: the order can't be refunded. */
  allowsReturn?: boolean;
  /** In yuan. Default: 10 % of the fare for a flight, 5 % for a train, nothing for a room. */
  refundFee?: number;
  changeFee?: number;
  /** Only for rooms: the fee for cancelling after this time. */
  lateRefund?: { from: Date; fee: number };
  /** Only for flights: the airline asks for this fare instead, just before it issues the ticket. */
  newFare?: number;
}

/** An order as the user submits it, for one or more travellers. */
export interface Booking extends Offer {
  travellers: Traveller[];
  contact: { name: string; phone: string; email?: string };
  /** Empty if the order belongs to no trip. */
  tripId?: string;
  tripDetailId?: string;
  /** From the app: who pays, and the reasons for the trip and for spending more than the budget. */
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
  /** Orders that were booked together have the same `bookingNo`. */
  bookingNo: string;
  /** The number of the first order in the history. Its changes and refunds have the same `firstNo`. */
  firstNo: string;
  /** The number of the order that this one changes or refunds. */
  originNo?: string;
  /** The number of the refund. Lists show the refund instead of the order. */
  refundNo?: string;
  /** The id of the payment. Absent for refunds. */
  tradeId?: string;
  payType?: EPayType;
  /** In yuan: the price, or the money that a refund returns. Null until the supplier has decided on the refund. */
  amount: number | null;
  /** A change's `amount` includes the fee. From a refund's `amount`, the fee is already deducted. */
  fee: number;
  /** Only while a changed fare waits for the user's decision: the fare that was booked. */
  oldFare?: number;
  ticketNo?: string;
  seatNum?: string;
  /** After the trip was modified: the id of the original journey or stay. */
  madeFor?: string;
  /**
   * Why the order no longer fits its modified trip. "person": the traveller no longer takes part. In all three cases,
   * the trip includes the order's cost, but counts as not booked.
   */
  misses?: 'time' | 'place' | 'person';
  /** The traveller's reason for a change or refund. */
  reason?: string;
  outcome?: Outcome;
  /** The supplier will refuse the next change or refund of this order. */
  willBeRefused?: boolean;
}

/** The order's page announces this result of a refund or change until the user has read it. */
export interface Outcome {
  frontType: 'return' | 'change';
  result: 'success' | 'fail';
  isRead: boolean;
  explain?: string;
  /** The flight that the user wanted to change to. */
  flight?: Flight;
}

/** Write with `addOrder` and `changeOrder` only: they also update the trip. */
export const orders = table<Order>('BookingOrder');
