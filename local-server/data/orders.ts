/*
 * Derives the booking orders from the sample trips. Each item with an order number, in a trip that
 * has a plan, becomes one order, whose id is made from that number. The booking is worked out from
 * the item's budget: a stay takes over its dates, while a flight or train gets its times from the
 * distance and the date of leaving.
 */
import { ETripType } from '@models/trip/trip.enums';
import { table } from '../core/database';
import { sampleId } from '../core/samples';
import { kilometres } from './trips/cities';
import { type Item } from './trips/plans';
import { sampleTrips } from './trips/samples';

interface Journey {
  departureTime: Date;
  arrivalTime: Date;
}

/** The odd names here and below are those of the services' protocol. */
export interface Flight extends Journey {
  airlineName: string;
  flightNo: string;
  departureplace: string;
  arrivalplace: string;
  departurePlaceName: string;
  arrivalPlaceName: string;
  departurePlaceTerminal: string;
  arrivalPlaceTerminal: string;
  cabinLevel: string;
  cabinCode: string;
  flightDetail: { aircraft: { code: string; shape: string }; hasBreakfast: boolean; codeShare: boolean };
}

export interface Train extends Journey {
  trainNo: string;
  departureStation: string;
  arrivalStation: string;
}

export interface Stay {
  checkinTime: Date;
  checkoutTime: Date;
  /** Nights. */
  quantity: number;
  roomType: string;
  hotelName: string;
  hotelAddress: string;
  roomProductTypeName: string;
  bedTypeName: string;
}

/** A booking for an item of a trip, which holds its number and its state. One of the last three fields is set. */
export interface Order {
  staffId: string;
  tripPlanId: string;
  tripDetailId: string;
  orderNo: string;
  flight?: Flight;
  train?: Train;
  hotel?: Stay;
}

export const orders = table<Order>('BookingOrder', () =>
  sampleTrips().flatMap(({ plan, items }) =>
    items.flatMap(({ detail }, at) => {
      const { id: tripDetailId, tripPlanId, orderNo } = detail;
      // An empty array makes flatMap skip the item. Skipped items still count in `at`, so the
      // numbers made from it depend on the place in the whole trip.
      if (!plan || !orderNo) return [];
      const id = sampleId('order', orderNo);
      return { id, staffId: plan.belongTo, tripPlanId, tripDetailId, orderNo, ...booked(detail, at) };
    }),
  ),
);

const airlines = [
  ['中国国航', 'CA'],
  ['东方航空', 'MU'],
  ['南方航空', 'CZ'],
];

/**
 * Returns an object with just one of the three fields, which is spread into the order. `at` varies
 * the made-up details, such as the house number or the train number.
 */
function booked({ type, budgetInfo }: Item['detail'], at: number): Pick<Order, 'flight' | 'train' | 'hotel'> {
  const { originPlace, destination, rawDepartPlace = '', rawArrPlace = '', leaveDate, trafficType } = budgetInfo;
  // An item without both places and a date of leaving is taken for a stay, whatever its type says.
  // Its check-in, check-out and number of nights must then be set.
  if (!originPlace || !destination || !leaveDate) {
    return {
      hotel: {
        checkinTime: budgetInfo.checkInDate!,
        checkoutTime: budgetInfo.checkOutDate!,
        quantity: budgetInfo.duringDays!,
        roomType: '高级大床房',
        hotelName: `${budgetInfo.cityName}云栖商务酒店`,
        hotelAddress: `${budgetInfo.cityName}市中心人民路${100 + at}号`,
        roomProductTypeName: '含双早',
        bedTypeName: '大床',
      },
    };
  }

  // The way out ends by the time that was applied for, the way back starts then.
  const isFlight = trafficType === 1;
  // Half an hour on top of 12 kilometres a minute by air or 4 by rail: 1200 kilometres take 130
  // minutes by air and 330 by train.
  const minutes = Math.round(30 + kilometres(rawDepartPlace, rawArrPlace) / (isFlight ? 12 : 4));
  // With a date of 12:00 and 130 minutes, the way out runs from 9:50 to 12:00, and any other
  // journey from 12:00 to 14:10.
  const start = leaveDate.getTime() - (type === ETripType.OUT_TRIP ? minutes * 60_000 : 0);
  const times = { departureTime: new Date(start), arrivalTime: new Date(start + minutes * 60_000) };
  const [from, to] = [originPlace.name, destination.name];
  // Any traffic type other than 1 ends up as a train.
  if (!isFlight) {
    return {
      train: { ...times, trainNo: `G${7300 + at}`, departureStation: `${from}东站`, arrivalStation: `${to}站` },
    };
  }
  // The airlines take turns: item 4 gets the one at index 1, and the flight number MU1704.
  const [airlineName, letters] = airlines[at % airlines.length];
  return {
    flight: {
      ...times,
      airlineName,
      flightNo: `${letters}${1700 + at}`,
      departureplace: from,
      arrivalplace: to,
      departurePlaceName: `${from}机场`,
      arrivalPlaceName: `${to}机场`,
      departurePlaceTerminal: 'T3',
      arrivalPlaceTerminal: 'T2',
      cabinLevel: '经济舱',
      cabinCode: 'Y',
      flightDetail: { aircraft: { code: '738', shape: 'S' }, hasBreakfast: at % 2 === 0, codeShare: false },
    },
  };
}
