import { type BookingKind } from '@shared/booking-kinds';

export interface PayOrder {
  tradeId: string;
  /** Passed as `orderNo` to the list of orders, which opens after the payment. */
  orderId: string;
  /** Ignored, because the trade has its own amount. */
  payMoney: number;
  /** The list of these bookings opens after the payment. */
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
