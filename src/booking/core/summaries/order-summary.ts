import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';

interface AnySummary {
  orderId: string;
  /** Missing while it is not settled. */
  payPrice?: Yuan;
}

export interface TrainOrderSummary extends AnySummary {
  orderCategory: 'TRAIN';
  departurePlace: string;
  arrivalPlace: string;
  departureTime: Time;
  trainNo: string;
  orderStatus: number;
}

export interface FlightOrderSummary extends AnySummary {
  orderCategory: 'FLIGHT';
  departureplace: string;
  arrivalplace: string;
  departureTime: Time;
  flightNo: string;
  orderStatus: number;
}

export interface HotelOrderSummary extends AnySummary {
  orderCategory: 'HOTEL';
  hotelName: string;
  /** The city. */
  placeName: string;
  checkinTime: Time;
  checkoutTime: Time;
  orderState: number;
}

/** One order, as the host gets it. Names and values are the booking service's. */
export type BookingOrderSummary = TrainOrderSummary | FlightOrderSummary | HotelOrderSummary;
