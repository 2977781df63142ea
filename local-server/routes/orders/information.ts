/*
 * Looks up one flight order by its number and reshapes it, together with the other orders of its
 * booking, into the nested reply of `getOrderInfo`. `informationOf` returns undefined instead of
 * throwing, which lets the route answer with its own error reply. `segmentOf` describes the flight
 * within that reply.
 */
import { EplaneOrderStatusText } from '../../../src/booking/core/order.enums';
import { type Context } from '../../access/context';
import { type Routes } from '../../access/operations';
import { bookedWith, mayRead } from '../../rules/orders/book';
import { taxOf } from '../../rules/orders/order';
import { orders } from '../../tables/orders';
import { type Flight } from '../../world/products';
import { localTime, moneyOf } from './wire';

/** The main server's names for cabin classes. The number of a class is its index plus 1. */
const cabins = ['经济舱', '商务舱', '头等舱', '豪华经济舱'];

export default {
  /** If there is no such booking, the app expects the error message in `data`. */
  'GET /api/v1/order/tmc/order/getOrderInfo/:no/:kind': (context, { params }) =>
    informationOf(context, params['no']) ?? Response.json({ code: 1, msg: '', data: '未找到该订单' }),
} satisfies Routes;

function informationOf(context: Context, number: string) {
  const order = context.db.table(orders).get(number);
  // An unknown number, an order without a flight and an order that the caller may not read all end
  // the same way, so the reply is identical in the three cases. The check has to come before
  // `bookedWith`, which brings in the data of other travellers.
  if (!order?.flight || !mayRead(context, order)) return undefined;
  const all = bookedWith(context.db, order);
  const { price, contact } = order;
  // `sumPrice` covers the whole booking and is null if one of its amounts is unknown.
  // `ticketPrice` and `tax` belong to the requested order alone. `tickets` is JSON text, with an
  // empty number for a ticket that has none yet.
  return {
    id: order.id,
    stateText: EplaneOrderStatusText[order.status] ?? '',
    payOrderNo: order.tradeId ?? '',
    refundChangeInfo: order.rules,
    returnStatus: !!order.refundNo,
    agentType: '1',
    isFullPrice: order.flight.cabinCode === 'Y',
    supplier: order.supplier,
    tickets: JSON.stringify(
      all.map(({ traveller, ticketNo = '' }) => ({ customerId: traveller.certNumber, ticketNo })),
    ),
    flightOrderPriceVM: {
      sumPrice: moneyOf(context.db, all).payPrice,
      ticketPrice: price.ticket,
      servicePrice: 0,
      tax: taxOf(price),
      passengers: all.length,
    },
    data: {
      contactInfo: { contactName: contact.name, mobile: contact.phone },
      passengerList: all.map(({ traveller: { id, name, certNumber, phone } }) => ({
        passengerName: name,
        certificateID: certNumber,
        Mobile: phone,
        passengerCode: id,
      })),
      segmentList: [segmentOf(order.flight)],
    },
  };
}

/**
 * The cabin number is found by name: "公务舱" is first turned into "商务舱", which has index 1 and gives
 * 2. A name that isn't in the list has index -1, which is raised to 0 and gives 1.
 */
function segmentOf(flight: Flight) {
  // `localTime` ends with the minutes, so splitting at "T" gives exactly a date and a time such as
  // "08:30". The arrival keeps its own date, which matters for flights past midnight.
  const [departureDate, departureTime] = localTime(flight.departureTime).split('T');
  const [arrivalDate, arrivalTime] = localTime(flight.arrivalTime).split('T');
  const terminal = (name: string) => (name === '--' ? '' : name);
  return {
    ...{ departureDate, departureTime, arrivalDate, arrivalTime },
    airlineCode: flight.airlineCode,
    airlineName: flight.airlineName,
    flightNo: flight.flightNo,
    planeType: flight.flightDetail.aircraft.code,
    // Some airlines have their own names for cheap seats, which count as economy class.
    cabin: Math.max(0, cabins.indexOf(flight.cabinLevel.replace('公务', '商务'))) + 1,
    originName: flight.departurePlaceName,
    destinationName: flight.arrivalPlaceName,
    origincityName: flight.departureplace,
    destinationCityName: flight.arrivalplace,
    depTerminal: terminal(flight.departurePlaceTerminal),
    arrTerminal: terminal(flight.arrivalPlaceTerminal),
    stopItem: '',
  };
}
