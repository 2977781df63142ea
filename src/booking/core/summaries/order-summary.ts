import { type BookingKind, type bookingKinds } from '@shared/booking-kinds';
import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';

type Category<Kind extends BookingKind> = (typeof bookingKinds)[Kind]['orderCategory'];

interface AnySummary {
  orderId: string;
  /** In the word of the order's own page. */
  state?: string;
  /** What was paid and has not come back; missing while it is not settled. */
  payPrice?: Yuan;
  /** Each who travels has an order of their own. */
  tickets: { orderId: string; name?: string }[];
}

export interface TrainOrderSummary extends AnySummary {
  orderCategory: Category<'train'>;
  departurePlace: string;
  arrivalPlace: string;
  departureTime: Time;
  trainNo: string;
  orderStatus: number;
}

export interface FlightOrderSummary extends AnySummary {
  orderCategory: Category<'plane'>;
  departureplace: string;
  arrivalplace: string;
  departureTime: Time;
  flightNo: string;
  orderStatus: number;
}

export interface HotelOrderSummary extends AnySummary {
  orderCategory: Category<'hotel'>;
  hotelName: string;
  /** The city. */
  placeName: string;
  checkinTime: Time;
  checkoutTime: Time;
  orderState: number;
}

interface Summaries {
  plane: FlightOrderSummary;
  train: TrainOrderSummary;
  hotel: HotelOrderSummary;
}

/** One order, as the host gets it. Names and values are the booking service's. */
export type BookingOrderSummary = Summaries[BookingKind];
