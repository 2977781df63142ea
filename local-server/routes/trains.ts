/*
 * Lists the trains on sale between two places and books seats on them. An order isn't booked from
 * the app's own figures: the handler searches the trains again, finds the same train, class and
 * supplier, and compares the price before it hands the current offer to placeBooking. The list is
 * built from the same search, so both routes see the same runs and seats.
 */
import { formatDate, HOME_ZONE } from '@shared/dates';
import { compareMoney, toFen } from '@shared/money';
import { type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { alertingRefusal } from '../rules/orders/book';
import { placeBooking } from '../rules/orders/booking';
import { suppliersOf, trainOfferOf, trainsOnSale } from '../rules/trains/offers';
import { secondsOf, type Train } from '../world/products';
import { type Run } from '../world/trains/timetable';
import { travellerOf, type Passenger } from './orders/wire';

interface Search {
  fromPlaceId: string;
  toPlaceId: string;
  date: string;
}

/**
 * What the app sends for an order. Its ticketPrice only serves for comparison; the booking takes
 * the fare from the current offer.
 */
interface NewOrder extends Pick<Train, 'trainNo' | 'seatType' | 'departureplaceCode' | 'arrivalplaceCode'> {
  departureTime: string;
  supplierName: string;
  ticketPrice: number;
  passengers?: Passenger[];
  recipient?: { contactInfo?: { name?: string; phone?: string; email?: string } };
  tripDetailId?: string;
  orderOptions?: object;
  overSpendsDesc?: string;
  overSpendsType?: string;
}

export default {
  'POST /chengfan-tmc/train/list': ({ db }, { body }: HttpRequest<Search | undefined>) =>
    body ? trainsOnSale(db, body.fromPlaceId, body.toPlaceId, body.date).map(offersOf) : [],

  'POST /chengfan-tmc/train/order/create': (context, { body }: HttpRequest<NewOrder | undefined>) => {
    // Anything but an array counts as no passengers, so the calls below can rely on a list.
    const passengers = Array.isArray(body?.passengers) ? body.passengers : [];
    if (!body || passengers.some((passenger) => !passenger?.licenseNo)) throw alertingRefusal('请确认出差人信息');
    const { seatType, supplierName: supplier, tripDetailId, orderOptions, overSpendsDesc, overSpendsType } = body;

    // The search wants a calendar day in the home zone, not in UTC. In a zone eight hours ahead, a
    // departure at 17:00 UTC belongs to the next day.
    const day = formatDate(body.departureTime, 'YYYY-MM-DD', HOME_ZONE);
    const run = trainsOnSale(context.db, body.departureplaceCode, body.arrivalplaceCode, day).find(
      ({ trainNo }) => trainNo === body.trainNo,
    );
    // The seat type may arrive as a string, hence the conversion before the strict comparison.
    const offer = run?.classes.find((each) => each.seatType === Number(seatType));
    // This check comes before those of price and seats, which need the offer it guarantees.
    if (!run || !offer || !suppliersOf(run).includes(supplier)) throw alertingRefusal('该车次已停止售票，请重新查询');
    // Any difference is refused, a lower fare too, so nobody pays a price they haven't seen.
    if (compareMoney(offer.fare, body.ticketPrice) !== 0) throw alertingRefusal('票价已变动，请重新查询');
    // Compares with the real number of seats, which the app may have received only as "A".
    if (passengers.length > offer.seats) throw alertingRefusal('余票不足，请选择其他车次或席别');

    // Missing contact details become empty strings, except the email, which stays undefined.
    const { name = '', phone = '', email } = body.recipient?.contactInfo ?? {};
    return placeBooking(context, {
      ...trainOfferOf(run, offer, supplier),
      ...{ travellers: passengers.map(travellerOf), contact: { name, phone, email }, tripDetailId },
      notes: { orderOptions, overSpendsDesc, overSpendsType },
    });
  },
} satisfies Routes;

/**
 * Gives the amount twice, in fen and in yuan: 553.5 yuan has the fixedValue 55350.
 */
const priceOf = (yuan: number) => ({ decimalCount: 2, fixedValue: toFen(yuan), value: yuan });

/** If more seats are free, the app gets "A" instead of the number. */
const fewSeats = 20;

function offersOf(run: Run) {
  const { trainNo, departureTime, arrivalTime, classes } = run;
  // The lowest price ignores sold-out classes. If all are sold out it is taken from all of them,
  // because Math.min without arguments would give Infinity.
  const unsold = classes.filter(({ seats }) => seats);
  // Every supplier gets the same classes, fares and seats. With the limit of 20, 20 free seats are
  // sent as 20 and 21 as "A".
  return {
    ...{ trainNo, departureTime, arrivalTime, durationTime: secondsOf(run) },
    departurePlace: { placeChineseName: run.departurePlace, stationChineseName: run.departureStation },
    arrivalPlace: { placeChineseName: run.arrivalPlace, stationChineseName: run.arrivalStation },
    lowstPrice: priceOf(Math.min(...(unsold.length ? unsold : classes).map(({ fare }) => fare))),
    tmcSeats: suppliersOf(run).map((tmc) => ({
      tmc,
      tmcLogo: `assets/chengfan-booking/images/tmc-${tmc}.svg`,
      contactNo: `${tmc.toUpperCase()}-TRAIN`,
      items: classes.map(({ seatType, fare, seats }) => ({
        seatType,
        price: priceOf(fare),
        seatCount: seats > fewSeats ? 'A' : seats,
        orderHint: `${trainNo}/${seatType}`,
      })),
    })),
  };
}
