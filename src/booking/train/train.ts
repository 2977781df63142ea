import { type Time } from '@shared/dates';
import { type ETrainSeatType } from '../core/booking.enums';
import { type SeatCount } from '../core/results/seats';

/** One train of a search. */
export interface TrainItem {
  /** Whether its row shows the seats. It stands here, so that it outlasts sorting. */
  toggle: boolean;
  trainNo: string;
  departureStation: string;
  arrivalStation: string;
  /** The cities. */
  departurePlace: { placeChineseName: string };
  arrivalPlace: { placeChineseName: string };
  departureTime: Date;
  arrivalTime: Date;
  /** Seconds from departure to arrival, with the wait for a connection. */
  durationTime: number;
  /** How many suppliers sell the train. Like `lowstPrice`, it counts the seats that a filter hides, too. */
  tmcsNum: number;
  lowstPrice: number;
  /** The cheapest first. */
  tmcSeats: TmcSeat[];
}

/** One class of seats, as one supplier offers it. */
export interface TmcSeat {
  /** The supplier's code. */
  tmc: string;
  tmcLogo: string;
  /** The number of its contract. */
  contactNo: string;
  seatInfo: SeatInfo;
}

export interface SeatInfo {
  seatType: ETrainSeatType;
  /** `value` is the fare in yuan. */
  price: { decimalCount?: number; fixedValue?: number; value: number | string };
  seatCount: SeatCount;
  /** Goes back to the service with an order. */
  orderHint?: string;
}

/** What the summary of a train shows. Its places are stations. */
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
