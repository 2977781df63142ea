import { type BookingKind } from '@shared/booking-kinds';
import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';

/** What a room costs for one night. */
export interface NightPrice {
  checkInDate: Time;
  price: Yuan;
}

/** What a ticket, a refund or a change costs. */
interface PriceDetail {
  /** `ticketPrice` and `tax` are for one person. */
  ticketPrice?: Yuan;
  tax?: Yuan;
  peopleNum?: number;
  /** Of the whole order. */
  payPrice?: Yuan;
  /** The fee for a refund or a change. */
  poundage?: Yuan;
  roomPrice?: Yuan;
  /** What is refunded. */
  return?: Yuan;
}

/** What the modal with a price's parts is opened with. */
export interface PriceBreakdown {
  /** 0: a booking, 1: a refund, 2: a change. */
  priceType: 0 | 1 | 2;
  tripType: BookingKind;
  priceDetail?: PriceDetail;
  /** Of a hotel's booking: its nights, the rooms for each, and the total. */
  hotelPriceList?: NightPrice[];
  customerNum?: number;
  totalPrice?: Yuan;
  /** Of a booking, where the total is not what was spent. */
  totalLabel?: string;
  /** Beside the title. */
  note?: string;
  isHistory?: boolean;
}
