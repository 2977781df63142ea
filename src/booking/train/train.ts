import { type Time } from '@shared/dates';
import { type ETrainSeatType } from '../core/booking.enums';
import { type SeatCount } from '../core/results/seats';

export interface TrainItem {
  /** Whether the list shows the train's seats. The seats stay open when the list is sorted. */
  toggle: boolean;
  trainNo: string;
  departureStation: string;
  arrivalStation: string;
  /** The names of the cities. */
  departurePlace: { placeChineseName: string };
  arrivalPlace: { placeChineseName: string };
  departureTime: Date;
  arrivalTime: Date;
  /** In seconds. */
  durationTime: number;
  /** The number of suppliers that sell the train. A filter doesn't change this number or `lowstPrice`. */
  tmcsNum: number;
  lowstPrice: number;
  /** The cheapest seats come first. */
  tmcSeats: TmcSeat[];
}

/** The offer of one supplier for one class of seats. */
export interface TmcSeat {
  /** The code of the supplier. */
  tmc: string;
  tmcLogo: string;
  /** The number of the supplier's contract. The service misspells this field. */
  contactNo: string;
  seatInfo: SeatInfo;
}

export interface SeatInfo {
  seatType: ETrainSeatType;
  /** `value` is the fare in yuan. */
  price: { decimalCount?: number; fixedValue?: number; value: number | string };
  seatCount: SeatCount;
  /** The order has to send this text back to the service. */
  orderHint?: string;
}

/** The data for `<train-info>`. The places are stations. */
export interface TrainInfo {
  trainNo: string;
  departurePlace: string;
  departureTime: Time;
  arrivalPlace: string;
  arrivalTime: Time;
}

export type TrainRide = Pick<
  TrainItem,
  'trainNo' | 'departureStation' | 'departureTime' | 'arrivalStation' | 'arrivalTime'
>;

export function trainInfoOf(ride: TrainRide): TrainInfo {
  const { trainNo, departureStation, departureTime, arrivalStation, arrivalTime } = ride;
  return {
    trainNo,
    departurePlace: departureStation,
    departureTime,
    arrivalPlace: arrivalStation,
    arrivalTime,
  };
}
