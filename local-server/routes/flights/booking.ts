/*
 * Turns a flight order from the app into a booking, or into the change of an existing ticket. Both
 * calls run `checked` on the body and then `offerFor`, which looks up the flight and its fare
 * again, and only that offer is passed on to be placed. The price in the request is compared with
 * the fare, never adopted.
 */
import { ERR } from '@api/errors';
import { formatDate } from '@shared/dates';
import { asRecord } from '@shared/as-record';
import { compareMoney } from '@shared/money';
import { type Database } from '../../core/database';
import { type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { documentProblem } from '../../rules/flights/documents';
import { faresOf, flightOfferOf } from '../../rules/flights/fares';
import { alertingRefusal, ownOrder } from '../../rules/orders/book';
import { placeBooking, placeChange } from '../../rules/orders/booking';
import { type Offer } from '../../tables/orders';
import { airportsNear } from '../../world/flights/airports';
import { departuresOf } from '../../world/flights/timetable';
import { type FlightDetail } from '../../world/products';
import { travellerOf, type Passenger } from '../orders/wire';

/**
 * The body of both calls. At run time, `checked` tests only the contact, the list of passengers
 * and their document numbers.
 */
interface FlightOrder {
  /** The order whose ticket the user wants to change. */
  id: string;
  changeReason?: string;
  tripDetailId: string;
  passengers: Passenger[];
  contact: { name: string; phone: string; email: string };
  departureplaceCode: string;
  arrivalplaceCode: string;
  departureTime: string;
  flightNo: string;
  flightDetail: string;
  supplierName: string;
  cabinCode: string;
  cabinLevel: string;
  /**
   * The price of the ticket alone, without the fuel and construction fees.
   */
  ticketPrice: number;
  orderOptions?: object;
  overSpendsType: string;
  overSpendsDesc: string;
}

export default {
  'POST /chengfan-tmc/flight/order/create': (context, { body }: HttpRequest<FlightOrder | undefined>) => {
    const order = checked(body);
    const { passengers, contact, tripDetailId, orderOptions, overSpendsType, overSpendsDesc } = order;
    return placeBooking(context, {
      ...offerFor(context.db, order),
      tripDetailId,
      travellers: passengers.map(travellerOf),
      contact: { name: contact.name, phone: contact.phone, email: contact.email },
      notes: { orderOptions, overSpendsType, overSpendsDesc },
    });
  },

  'POST /chengfan-tmc/flight/order/change': (context, { body }: HttpRequest<FlightOrder | undefined>) => {
    const order = checked(body);
    // Comes before the offer, so a caller who doesn't own the ticket is refused before any fare is
    // looked up.
    const ticket = ownOrder(context, 'flight', order.id);
    const offer = offerFor(context.db, order);
    const stays = ['airlineCode', 'departureplaceCode', 'arrivalplaceCode'] as const;
    if (stays.some((key) => offer.flight![key] !== ticket.flight![key])) {
      throw alertingRefusal('只能改签同一航空公司相同航线的航班');
    }
    // An equal price is accepted: only a negative result, such as for 799 against 800, is refused.
    if (compareMoney(offer.price.ticket, ticket.price.ticket) < 0) throw alertingRefusal('改签票价不能小于原票价');
    return placeChange(context.db, ticket, offer, order.changeReason);
  },
} satisfies Routes;

function checked(order: FlightOrder | undefined): FlightOrder {
  if (!order?.contact || !Array.isArray(order.passengers)) throw ERR.BAD_REQUEST();
  // An empty list passes here, since `some` finds nothing in it. A later step refuses it.
  if (order.passengers.some((passenger) => !passenger?.licenseNo)) throw alertingRefusal('请输入出差人证件号信息');
  return order;
}

/** Finds the ordered flight in the timetable. Only the class's name and `flightDetail` come from the request. */
function offerFor(db: Database, order: FlightOrder): Offer {
  const { departureplaceCode, arrivalplaceCode, cabinCode } = order;
  // The day is the local one at the departure airport: 22:00 UTC is already 06:00 of the next day
  // in China. Taken in UTC, it would lead to the wrong day's flights.
  const day = formatDate(order.departureTime, 'YYYY-MM-DD', airportsNear(departureplaceCode).at(0)?.city.timezone);
  const all = day ? departuresOf(departureplaceCode, arrivalplaceCode, day) : [];
  const departure = all.find(({ flightNo }) => flightNo === order.flightNo);
  // `departuresOf` can still return flights that have left today, so the time is checked here as
  // well.
  if (!departure || +departure.departureTime <= Date.now()) throw alertingRefusal('该航班已停止销售，请重新查询');
  const problem = documentProblem(order.passengers.map(travellerOf), order);
  if (problem) throw alertingRefusal(problem);

  // The letter alone doesn't identify a fare, because suppliers can differ, so both must match.
  const fare = faresOf(db, departure).find((each) => each.letter === cabinCode && each.supplier === order.supplierName);
  // Each passenger needs a seat: with 2 left, an order for 2 passes and one for 3 is refused.
  if (!fare || fare.seats < order.passengers.length) throw alertingRefusal('该舱位余票不足，请选择其他航班或舱位');
  // Stops an order whose price no longer is the one the user saw.
  if (compareMoney(order.ticketPrice, fare.price.ticket) !== 0) throw alertingRefusal('票价已变动，请重新查询');
  return flightOfferOf(departure, fare, order, asRecord<FlightDetail>(order.flightDetail));
}
