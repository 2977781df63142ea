import { type EPayType } from '@models/trip/invoice.enums';
import { type CertificateCode } from '../../src/booking/core/booking.enums';
import { EOtherOrderStatus, EplaneOrderStatus, type OrderKind } from '../../src/booking/core/order.enums';
import { table } from '../core/database';
import { type Flight, type Product } from '../world/products';

/** All states of orders and of their payment. */
export const State = { ...EplaneOrderStatus, ...EOtherOrderStatus };
export type State = EplaneOrderStatus | EOtherOrderStatus;

export interface Traveller {
  /** Of the staff record or the external contact. */
  id: string;
  name: string;
  phone: string;
  certType?: CertificateCode;
  certNumber?: string;
}

/** In yuan, for one person. */
export interface Price {
  /** The fare, or the room for all nights. */
  ticket: number;
  fuel?: number;
  construction?: number;
}

/** What a supplier sells, and on which terms. */
export interface Offer extends Product {
  price: Price;
  /** Its code: "meiya", "ctrip". */
  supplier: string;
  /** The rules for refunds and changes, as people read them. */
  rules: string;
  /** False: it can't be given back. */
  allowsReturn?: boolean;
  /** In yuan. Without them, a tenth of a flight's fare and a twentieth of a train's; rooms are free to cancel. */
  refundFee?: number;
  changeFee?: number;
  /** Rooms only: the fee from a moment on. */
  lateRefund?: { from: Date; fee: number };
  /** Flights only: the fare that the airline asks for when the ticket is to be issued. */
  newFare?: number;
}

/** What somebody asks for with one tap on "submit". */
export interface Booking extends Offer {
  travellers: Traveller[];
  contact: { name: string; phone: string; email?: string };
  /** Empty outside a trip. */
  tripId?: string;
  tripDetailId?: string;
  /** Who bears the cost, why the person travels, why it is over budget: kept as they came. */
  notes?: object;
}

/** The ticket or room of one person, a change of it, or its refund. Its id is its number. */
export interface Order extends Omit<Booking, 'travellers'> {
  id: string;
  kind: OrderKind;
  status: State;
  payStatus: State;
  companyId: string;
  /** Who booked. */
  staffId: string;
  traveller: Traveller;
  /** The same for all that were booked together. */
  bookingNo: string;
  /** The order with which the history of this one began. */
  firstNo: string;
  /** The order that this one changes or refunds. */
  originNo?: string;
  /** The refund that has taken its place. */
  refundNo?: string;
  /** Refunds have none. */
  tradeId?: string;
  payType?: EPayType;
  /** In yuan: what it costs, or what a refund gives back; null while that is not settled. */
  amount: number | null;
  /** The part of `amount`, or the deduction, which is the fee for the change or refund. */
  fee: number;
  /** The fare that was booked, while a changed one waits for an answer. */
  oldFare?: number;
  ticketNo?: string;
  seatNum?: string;
  /** The item of a former trip for which it was made, once that has been modified. */
  madeFor?: string;
  /**
   * Its trip was modified and now goes at another time, to another place, or without its traveller. The order then still
   * costs its item, but says nothing about whether that is booked.
   */
  misses?: 'time' | 'place' | 'person';
  /** Why the traveller changes or refunds. */
  reason?: string;
  outcome?: Outcome;
  /** The supplier will refuse the next thing that it is asked about this order. */
  willBeRefused?: boolean;
}

/** How a refund or change ended; the order's page announces it until it is read. */
export interface Outcome {
  frontType: 'return' | 'change';
  result: 'success' | 'fail';
  isRead: boolean;
  explain?: string;
  /** The flight that a change asked for. */
  flight?: Flight;
}

/** The one order book for flights, trains and hotels. Write to it through `addOrder` and `changeOrder`. */
export const orders = table<Order>('BookingOrder');
