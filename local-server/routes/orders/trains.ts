/*
 * Serves the app's train orders: the list, whole bookings, single tickets and the history. As with
 * flights, orders are found with `findCards` or `readOrder`, then shaped by `ticketOf` for one
 * ticket or `bookingOf` for a card. The shared routes for returns and read marks come from
 * `ticketRoutes`.
 */
import { type Database, type Row } from '../../core/database';
import { type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { bookedWith, historyOf, numberInHistory, readOrder } from '../../rules/orders/book';
import { type Card, findCards, type OrderSearch } from '../../rules/orders/search';
import { type Order } from '../../tables/orders';
import { secondsOf } from '../../world/products';
import { moneyOf, namesOf, spentOn, ticketFields, ticketRoutes } from './wire';

export default {
  ...ticketRoutes('train'),

  'POST /chengfan-tmc/train/order/list': (context, { body }: HttpRequest<OrderSearch | undefined>) => {
    const { cards, total } = findCards(context, 'train', body ?? {});
    return { totalelements: total, list: cards.map((card) => bookingOf(context.db, card)) };
  },

  'GET /chengfan-tmc/train/order/:no': (context, { params }) =>
    bookingOf(context.db, bookedWith(context.db, readOrder(context, 'train', params['no']))),

  /** The reply is a list, but contains only this ticket. */
  'GET /chengfan-tmc/trainOrder/createOrderDetail/:no': (context, { params }) => {
    const order = readOrder(context, 'train', params['no']);
    // `payPrice` must come last to replace the cost from `ticketOf`: after a refund, this page
    // shows only the fee.
    return [{ ...ticketOf(context.db, order), payPrice: spentOn(context.db, order) }];
  },

  'GET /chengfan-tmc/train/order/history/:no': (context, { params }) =>
    historyOf(context.db, readOrder(context, 'train', params['no'])).map((order) => ({
      ...ticketOf(context.db, order),
      payPrice: order.amount,
      orderId: numberInHistory(order),
    })),
} satisfies Routes;

/**
 * The `!` relies on callers that look up orders by the category "train". `returnPrice` is null for
 * other kinds of orders, and also for a return whose amount isn't known yet.
 */
const ticketOf = (db: Database, order: Row<Order>) => ({
  ...ticketFields(db, order),
  ...order.train!,
  durationTime: secondsOf(order.train!),
  seatNum: order.seatNum ?? '',
  returnPrice: order.kind === 'return' ? order.amount : null,
});

/**
 * The master entry is the first ticket with the names and sums of the card written over its own,
 * so the spread of `ticketOf` has to come first. A card with two travellers gives one master entry
 * and two details.
 */
const bookingOf = (db: Database, card: Card) => ({
  masterOrderDetail: { ...ticketOf(db, card[0]), passengerName: namesOf(card), ...moneyOf(db, card) },
  orderDetails: card.map((order) => ticketOf(db, order)),
});
