import { type BookingKind } from '@shared/booking-kinds';

/** An order as a booking screen hands it over to be paid. */
export interface PayOrder {
  tradeId: string;
  /** Handed back with the link to the orders. */
  orderId: string;
  /** Not read: the amount is that of the trade. */
  payMoney: number;
  /** Says to which list of orders the screens lead. */
  orderType: BookingKind;
  /** The trade's amount is for one of them. Missing or 0 counts as 1. */
  personNum?: number;
}

/** The order that the screens dealt with, as they lead to its list. */
export interface PaidOrder {
  /** Empty where there was no order to pay. */
  orderType: BookingKind | '';
  /** Empty where the user gave up paying. */
  orderNo: string;
}
