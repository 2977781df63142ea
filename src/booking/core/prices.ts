import { type BookingKind } from '@shared/booking-kinds';
import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';

export interface NightPrice {
  checkInDate: Time;
  price: Yuan;
}

/** The price of a ticket, or the amounts of a refund or a change. */
interface PriceDetail {
  /** `ticketPrice` and `tax` are for one person. */
  ticketPrice?: Yuan;
  tax?: Yuan;
  peopleNum?: number;
  /** The total of the whole order. */
  payPrice?: Yuan;
  /** The fee for a refund or a change. */
  poundage?: Yuan;
  roomPrice?: Yuan;
  /** The amount that is refunded. */
  return?: Yuan;
}

/** The parameters of the modal that shows the parts of a price. */
export interface PriceBreakdown {
  /** 0: a booking, 1: a refund, 2: a change. */
  priceType: 0 | 1 | 2;
  tripType: BookingKind;
  priceDetail?: PriceDetail;
  /** For a hotel booking: the price of each night, the number of rooms (`customerNum`), and the total. */
  hotelPriceList?: NightPrice[];
  customerNum?: number;
  totalPrice?: Yuan;
  /** The label of the total. Default: 订单总支出. */
  totalLabel?: string;
  /** A short text beside the title. */
  note?: string;
  isHistory?: boolean;
}
