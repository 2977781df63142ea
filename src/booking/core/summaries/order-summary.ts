import { type BookingKind, type bookingKinds } from '@shared/booking-kinds';
import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';

type Category<Kind extends BookingKind> = (typeof bookingKinds)[Kind]['orderCategory'];

interface AnySummary {
  orderId: string;
  /** The state as text, the same as on the order's own page. */
  state?: string;
  /** The paid amount minus refunds. Undefined until the amount is final. */
  payPrice?: Yuan;
  /** One ticket for each traveller, with its own order number. */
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
  /** The name of the hotel's city. */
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

/** An order for the host app, with the field names of the booking service. */
export type BookingOrderSummary = Summaries[BookingKind];
