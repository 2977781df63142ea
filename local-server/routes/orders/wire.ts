/*
 * Translates stored orders into the field names and formats of the app, for use by the other order
 * routes. `orderFields` is the common base, which hotels use directly and `ticketFields` extends
 * for flights and trains. `namesOf` and `moneyOf` summarise a whole card, while `spentOn` looks at
 * one order. `ticketRoutes` builds the handlers that differ only in their category.
 */
import { sumMoney } from '@shared/money';
import { type CertificateCode } from '../../../src/booking/core/booking.enums';
import { type Context } from '../../access/context';
import { type Database, type Row } from '../../core/database';
import { type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { changeOrder, costOf, feeOf, ownOrder } from '../../rules/orders/book';
import { requestRefund } from '../../rules/orders/refunds';
import { type Card } from '../../rules/orders/search';
import { type Order, type Traveller } from '../../tables/orders';
import { trades } from '../../tables/pay';
import { categoryOf } from '../../world/products';

/** The app sends passengers of flights and trains in this form. */
export interface Passenger {
  passengerId: string;
  passengerName: string;
  passengerPhone: string;
  licenseType: CertificateCode;
  licenseNo: string;
}

/**
 * Only renames fields. Nothing is checked or converted here.
 */
export const travellerOf = (passenger: Passenger): Traveller => ({
  id: passenger.passengerId,
  name: passenger.passengerName,
  phone: passenger.passengerPhone,
  certType: passenger.licenseType,
  certNumber: passenger.licenseNo,
});

export function orderFields(db: Database, order: Row<Order>) {
  // An order may have no trade. Its id and status are then empty strings and its end time is null,
  // so the reply has the same fields either way.
  const trade = db.table(trades).get(order.tradeId);
  return {
    id: order.id,
    orderId: order.id,
    originOrderNo: order.originNo ?? '',
    orderCategory: categoryOf(order).toUpperCase(),
    orderType: order.kind,
    orderStatus: order.status,
    orderPayStatus: order.payStatus,
    orderReason: order.reason ?? '',
    tradeId: trade?.id ?? '',
    tradeStatus: trade?.status ?? '',
    tradeEndTime: trade?.endsAt ?? null,
    payPrice: costOf(db, order),
    service: 0,
    poundage: feeOf(db, order),
    supplierName: order.supplier,
    refundChangeInfo: order.rules,
    companyId: order.companyId,
    bookingUserId: order.staffId,
    tripId: order.tripId ?? '',
    tripDetailId: order.tripDetailId ?? '',
    bookingTime: order.createdAt,
    updateTime: order.updatedAt,
  };
}

/** The fields that flight and train tickets share. */
export function ticketFields(db: Database, order: Row<Order>) {
  const { traveller, contact, outcome } = order;
  // `call` and `isRead` are always opposites. Only an outcome with `isRead` set to exactly false
  // asks for attention. Without an outcome, the ticket counts as read, with the type "order" and
  // the result "success".
  return {
    ...orderFields(db, order),
    ticketPrice: order.price.ticket,
    ticketNo: order.ticketNo ?? '',
    passengerName: traveller.name,
    passengerPhone: traveller.phone,
    passengerCertType: traveller.certType,
    passengerCertNumber: traveller.certNumber,
    contactName: contact.name,
    contactNumber: contact.phone,
    call: outcome?.isRead === false,
    isRead: outcome?.isRead !== false,
    frontType: outcome?.frontType ?? 'order',
    result: outcome?.result ?? 'success',
    explain: outcome?.explain ?? '',
  };
}

export const namesOf = (card: Card): string => card.map(({ traveller }) => traveller.name).join(',');

/**
 * One unknown amount makes the whole `payPrice` null, because a partial sum would look like the
 * full price. Costs of 300 and 200 give 500, but null if the second order has no amount yet. The
 * fees are summed in both cases.
 */
export const moneyOf = (db: Database, card: Card) => ({
  payPrice: card.some(({ amount }) => amount === null) ? null : sumMoney(card.map((order) => costOf(db, order))),
  poundage: sumMoney(card.map((order) => feeOf(db, order))),
});

/** For a refunded order, only the fee. */
export const spentOn = (db: Database, order: Row<Order>): number | null =>
  order.kind === 'return' && order.amount !== null ? feeOf(db, order) : costOf(db, order);

/** A time in China, written as "2019-01-31T08:30". */
export const localTime = (time: Date): string =>
  new Date(time.getTime() + 8 * 60 * 60 * 1000).toISOString().slice(0, 16);

export const done = { status: 'SUCCESS' };

interface RefundRequest {
  orderNo?: string;
  returnReason?: string;
}

/** The routes that are the same for flight and train tickets. */
export const ticketRoutes = (category: 'flight' | 'train'): Routes => ({
  // The category is used in the path and again in `ownOrder`, so each generated route asks for
  // orders of its own category.
  [`POST /chengfan-tmc/${category}/order/return`]: (
    context: Context,
    { body }: HttpRequest<RefundRequest | undefined>,
  ) => {
    requestRefund(context.db, ownOrder(context, category, body?.orderNo), body?.returnReason);
    return done;
  },

  [`GET /chengfan-tmc/${category}/order/isRead/:no`]: (context: Context, { params }: HttpRequest) => {
    const { id, outcome } = ownOrder(context, category, params['no']);
    // The complete outcome is passed with one field changed, which keeps its result and
    // explanation. An order without an outcome already counts as read, so there is nothing to
    // store. Repeating the request changes nothing more.
    if (outcome) changeOrder(context.db, id, { outcome: { ...outcome, isRead: true } });
    return done;
  },
});
