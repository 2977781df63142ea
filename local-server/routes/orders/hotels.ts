/*
 * Serves the app's hotel orders: the list, the detail of one order, its history and its
 * cancellation. The list handler translates the app's nested search into the flat one that
 * `findCards` takes. `roomOf` is the base of the list, detail and history replies, and handlers
 * spread it first, so that their own fields can replace its values. `guestOf` adds the part that
 * belongs to one guest.
 */
import { type Database, type Row } from '../../core/database';
import { type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { bookedWith, historyOf, numberInHistory, ownOrder, readOrder } from '../../rules/orders/book';
import { taxOf } from '../../rules/orders/order';
import { requestRefund } from '../../rules/orders/refunds';
import { findCards, type OrderSearch } from '../../rules/orders/search';
import { type Order, State } from '../../tables/orders';
import { moneyOf, namesOf, orderFields, spentOn } from './wire';

/**
 * `orderStatus` and `orderType` are called `statusList` and `orderTypes` in `OrderSearch`, so the
 * handler passes them on by name. The other conditions and the page settings have the same names
 * in both and are simply spread.
 */
interface HotelOrderSearch {
  paginationOption?: Pick<OrderSearch, 'nowPage' | 'pageSize'>;
  sortOption?: { sortLogic?: string };
  conditions?: Pick<OrderSearch, 'selectTerms' | 'tripId' | 'staffId'> & {
    orderStatus?: number[];
    orderType?: string[];
  };
}

export default {
  /** The list is always sorted by booking time. The app only chooses the direction. */
  'POST /chengfan-tmc/hotel/order/list': (context, { body }: HttpRequest<HotelOrderSearch | undefined>) => {
    // Without a body, all three parts are undefined. Spreading undefined adds nothing, so the
    // search then has only its sort order, "bookTime", which also applies to any direction other
    // than "asc".
    const { paginationOption, sortOption, conditions } = body ?? {};
    const { cards, total } = findCards(context, 'hotel', {
      ...{ ...paginationOption, ...conditions },
      statusList: conditions?.orderStatus,
      orderTypes: conditions?.orderType,
      sort: sortOption?.sortLogic === 'asc' ? 'bookTimeAsc' : 'bookTime',
    });
    // The page settings go back to the app together with the total. `moneyOf` must come after
    // `roomOf`, because both contain `payPrice` and `poundage`, and the list shows the sums of the
    // card.
    return {
      paginationOption: { ...paginationOption, recordCount: total },
      resultData: cards.map((card) => ({
        ...roomOf(context.db, card[0]),
        customerName: namesOf(card),
        ...moneyOf(context.db, card),
        customers: card.map(guestOf),
      })),
    };
  },

  /** The order for one guest's room. */
  'GET /chengfan-tmc/hotel/order/detail/:no': (context, { params }) => {
    const order = readOrder(context, 'hotel', params['no']);
    const { contact, price, kind, amount, updatedAt } = order;
    // `payPrice` replaces the one from `roomOf`, so a refunded order shows only its fee here. A
    // missing `allowsReturn` counts as true. Both dates are taken from `updatedAt`, since the
    // order is read for no separate time of confirmation or return.
    return {
      ...roomOf(context.db, order),
      status: order.status,
      allowsReturn: order.allowsReturn !== false,
      payPrice: spentOn(context.db, order),
      roomPrice: price.ticket,
      refundPrice: kind === 'return' ? amount : 0,
      tax: taxOf(price),
      punishPrice: order.fee,
      discount: '0',
      feeList: order.hotel!.dayPrice,
      orderConfirmDate: order.status === State.SUCCESS_CONFIEM ? updatedAt : null,
      orderReturnDate: kind === 'return' ? updatedAt : null,
      contact: { customerName: contact.name, customerPhone: contact.phone, customerEmail: contact.email ?? '' },
      customers: [guestOf(order)],
      togetherCustomerNames: namesOf(bookedWith(context.db, order)),
    };
  },

  'GET /chengfan-tmc/hotel/order/history/:no': (context, { params }) =>
    historyOf(context.db, readOrder(context, 'hotel', params['no'])).map((order) => ({
      ...roomOf(context.db, order),
      orderId: numberInHistory(order),
      price: { price: order.amount },
    })),

  'POST /chengfan-tmc/hotel/order/cancel/:no': (context, { params }) => {
    // No reason is passed on, unlike for flight and train tickets. The reply is reached only if
    // neither call throws.
    requestRefund(context.db, ownOrder(context, 'hotel', params['no']));
    return { cancelResult: true };
  },
} satisfies Routes;

/**
 * `quantity` is the number of day prices as text: three entries give "3". The trip's order list
 * sends the same count as a number.
 */
const roomOf = (db: Database, order: Row<Order>) => ({
  ...orderFields(db, order),
  ...order.hotel!,
  orderState: order.status,
  quantity: String(order.hotel!.dayPrice.length),
});

/**
 * `payPrice` is the plain `amount`, not the result of `costOf`, so it is null while the amount is
 * unknown.
 */
const guestOf = ({ id, traveller, hotel, amount }: Order) => ({
  orderId: id,
  customerId: traveller.id,
  customerName: traveller.name,
  customerPhone: traveller.phone,
  roomProductTypeName: hotel!.roomProductTypeName,
  payPrice: amount,
});
