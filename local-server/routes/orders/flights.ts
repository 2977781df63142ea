/*
 * Serves the app's flight orders: the list, whole bookings, single tickets with their fees, the
 * history, and the answer to a changed fare. The read handlers get their orders through
 * `findCards` or `readOrder`, then shape them with `ticketOf` for one ticket or `bookingOf` for
 * all orders booked together. Accepting and refusing a fare go through `ownOrder` instead and
 * reply with the shared `done`. The routes that trains have too come from `ticketRoutes`.
 */
import { EPlaneFeeType } from '../../../src/booking/core/order.enums';
import { type Database, type Row } from '../../core/database';
import { type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { bookedWith, historyOf, numberInHistory, ownOrder, readOrder } from '../../rules/orders/book';
import { acceptNewFare, refuseNewFare } from '../../rules/orders/booking';
import { taxOf } from '../../rules/orders/order';
import { type Card, findCards, type OrderSearch } from '../../rules/orders/search';
import { type Order } from '../../tables/orders';
import { secondsOf } from '../../world/products';
import { done, moneyOf, namesOf, ticketFields, ticketRoutes } from './wire';

type Answer = HttpRequest<{ orderNo: string } | undefined>;

export default {
  ...ticketRoutes('flight'),

  'POST /chengfan-tmc/flight/order/list': (context, { body }: HttpRequest<OrderSearch | undefined>) => {
    // A missing body counts as a search without conditions. `total` comes from the search itself
    // and isn't derived from the length of `cards`.
    const { cards, total } = findCards(context, 'flight', body ?? {});
    return { totalelements: total, list: cards.map((card) => bookingOf(context.db, card)) };
  },

  'GET /chengfan-tmc/flightOrder/:no': (context, { params }) =>
    bookingOf(context.db, bookedWith(context.db, readOrder(context, 'flight', params['no']))),

  'GET /chengfan-tmc/flight/order/detail/:no': (context, { params }) => {
    const order = readOrder(context, 'flight', params['no']);
    // `changeOrReturnTrip` is null as long as the order has no outcome, or one without a flight.
    return {
      ...ticketOf(context.db, order),
      tmcFlightOrderFeeList: feesOf(order),
      changeOrReturnTrip: order.outcome?.flight ?? null,
    };
  },

  'GET /chengfan-tmc/flight/order/history/:no': (context, { params }) =>
    historyOf(context.db, readOrder(context, 'flight', params['no'])).map((order) => ({
      ...ticketOf(context.db, order),
      payPrice: order.amount,
      orderId: numberInHistory(order),
      // The app shows this text as the reason for a refund.
      orderReason: order.kind === 'return' ? order.reason : '',
    })),

  /** The user accepts (`confirm`) or refuses (`cancel`) a changed fare. */
  'POST /chengfan-tmc/flight/order/confirm': (context, { body }: Answer) => {
    acceptNewFare(context.db, ownOrder(context, 'flight', body?.orderNo));
    return done;
  },
  'POST /chengfan-tmc/flight/order/cancel': (context, { body }: Answer) => {
    refuseNewFare(context.db, ownOrder(context, 'flight', body?.orderNo));
    return done;
  },
} satisfies Routes;

/**
 * The order of the spreads decides which value wins. Fields of the flight replace equal names from
 * `ticketFields`, and the fields named last replace those of the flight, so `flightDetail` leaves
 * as JSON text and not as an object. The `!` relies on callers that pass only flight orders.
 */
function ticketOf(db: Database, order: Row<Order>) {
  const flight = order.flight!;
  return {
    ...ticketFields(db, order),
    ...flight,
    flightDetail: JSON.stringify(flight.flightDetail),
    intervalTime: secondsOf(flight),
    oldTicketPrice: order.oldFare ?? order.price.ticket,
    tax: taxOf(order.price),
  };
}

/**
 * The first order supplies the base, then the name and amounts of the whole card replace its own.
 * `ticket`, `fuel` and `mantainace` still belong to the first traveller alone: with two tickets
 * that cost 500 each, `payPrice` is 1000, but `ticket` remains the price of one.
 */
function bookingOf(db: Database, card: Card) {
  const [first] = card;
  const { ticket, fuel = 0, construction = 0 } = first.price;
  const { payPrice, poundage } = moneyOf(db, card);
  return {
    flightOrderDetailVm: {
      ...ticketOf(db, first),
      ...{ passengerName: namesOf(card), payPrice, poundage, totalprice: payPrice },
      ...{ ticket, fuel, mantainace: construction, discount: 0, return: first.kind === 'return' ? payPrice : 0 },
    },
    orderDetailVms: card.map((order) => ticketOf(db, order)),
  };
}

/** For a changed ticket, only the fees of the change. Amounts that aren't known yet are missing. */
function feesOf({ price, amount, fee, kind }: Order) {
  const fees: [EPlaneFeeType, number | null | undefined][] = [
    [EPlaneFeeType.ticket, price.ticket],
    [EPlaneFeeType.fuel, price.fuel],
    [EPlaneFeeType.construction, price.construction],
    [EPlaneFeeType.taxation, taxOf(price)],
    [EPlaneFeeType.procedures, fee],
    [EPlaneFeeType.payment, amount],
    [EPlaneFeeType.refundPrice, kind === 'return' ? amount : null],
  ];
  // `== null` also matches undefined, but not 0. With a ticket price of 500, no fuel price and a
  // fee of 0, the reply has entries for 500 and 0, but none for fuel.
  return fees.flatMap(([feeType, payPrice]) => (payPrice == null ? [] : { feeType, payPrice }));
}
