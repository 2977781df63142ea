/*
 * Turns the server's reply about trains into the items that the list shows. Each train is checked
 * for the parts it needs, its times are parsed, and the offers of its suppliers are merged into
 * one list of seats sorted by price.
 */
import { type Time, date } from '@shared/dates';
import { compareMoney, isPriced } from '@shared/money';
import { type SeatInfo, type TmcSeat, type TrainItem } from '../train';

export interface TrainReply {
  trainNo: string;
  departurePlace?: Station | null;
  arrivalPlace?: Station | null;
  departureTime: Time;
  arrivalTime: Time;
  lowstPrice?: { value: number | string } | null;
  tmcSeats?: SupplierReply[] | null;
}

interface Station {
  stationChineseName: string;
  placeChineseName: string;
}

interface SupplierReply extends Omit<TmcSeat, 'seatInfo'> {
  items?: SeatInfo[] | null;
}

/** Leaves out trains without stations or offers, so that the user can still book the others. */
export function formatTrainList(trains: readonly TrainReply[] | null): TrainItem[] {
  return (trains ?? []).flatMap((train) => {
    const { trainNo, departurePlace: from, arrivalPlace: to, lowstPrice, tmcSeats } = train;
    // Only missing parts are refused here. An empty `tmcSeats` passes, so a train in the result
    // can be without seats.
    if (!from || !to || !lowstPrice || !tmcSeats) return [];
    const [departure, arrival] = [date(train.departureTime), date(train.arrivalTime)];
    // Needed before the item is built: if `lowstPrice.value` is empty, 0 or not a number, the
    // price of the first seat, the cheapest, takes its place.
    const seats = getLowstPrice(tmcSeats);
    return {
      ...{ toggle: false, trainNo, durationTime: arrival.diff(departure, 'second') },
      departureStation: from.stationChineseName,
      arrivalStation: to.stationChineseName,
      departurePlace: { placeChineseName: from.placeChineseName },
      arrivalPlace: { placeChineseName: to.placeChineseName },
      departureTime: departure.toDate(),
      arrivalTime: arrival.toDate(),
      tmcsNum: tmcSeats.length,
      lowstPrice: Number(lowstPrice.value) || Number(seats[0]?.seatInfo.price.value),
      tmcSeats: seats,
    };
  });
}

/** The seats that have a price, from all suppliers, the cheapest first. */
function getLowstPrice(suppliers: readonly SupplierReply[]): TmcSeat[] {
  // Filtering must come before sorting, because `sortByLostPrice` reads `price.value` without
  // checking that there is a price. The sort works in place, but on a new array, so the reply
  // keeps its order.
  return suppliers
    .flatMap(({ tmc, tmcLogo, contactNo, items }) =>
      (items ?? []).map(({ price, orderHint, seatCount, seatType }) => ({
        ...{ tmc, tmcLogo, contactNo },
        seatInfo: { price, orderHint, seatCount, seatType },
      })),
    )
    .filter(({ seatInfo }) => isPriced(seatInfo.price?.value))
    .sort(sortByLostPrice);
}

function sortByLostPrice(a: TmcSeat, b: TmcSeat): number {
  // Values may be texts or numbers: '99.5' and 99.5 are equal and stay in the suppliers' order,
  // and '1000' comes after '200'.
  return compareMoney(a.seatInfo.price.value, b.seatInfo.price.value);
}
