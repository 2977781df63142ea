import { type BookingKind } from '@shared/booking-kinds';

/** An order that the user has to pay. */
export interface PayOrder {
  tradeId: string;
  /** The list of orders, which opens after the payment, gets this id as `orderNo`. */
  orderId: string;
  /** Ignored, because the trade has its own amount. */
  payMoney: number;
  /** The kind of booking. Its list of orders opens after the payment. */
  orderType: BookingKind;
  /** The trade's amount is for one person, so it is multiplied by this number. Undefined and 0 mean 1. */
  personNum?: number;
}

/** The parameters with which the pay pages open a list of orders. */
export interface PaidOrder {
  /** Empty if there was no order to pay. */
  orderType: BookingKind | '';
  /** Empty if the user has given up the payment. */
  orderNo: string;
}
