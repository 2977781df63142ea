import { type BookingKind } from '@shared/booking-kinds';

export interface PayOrder {
  tradeId: string;
  /** Passed as `orderNo` to the list of orders, which the user can open after the payment. */
  orderId: string;
  /** Ignored, because the trade has its own amount. */
  payMoney: number;
  /** After the payment, the user can open the list of these bookings. */
  orderType: BookingKind;
  /** The number of people, by which the trade's amount is multiplied. Undefined and 0 mean 1. */
  personNum?: number;
}

/** The parameters for opening a list of orders. */
export interface PaidOrder {
  /** Empty if there was no order to pay. */
  orderType: BookingKind | '';
  /** Empty if the user has given up the payment. */
  orderNo: string;
}
