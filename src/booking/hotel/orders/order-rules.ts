/*
 * Turns hotel orders into the data that cards, the detail page, the price dialog and the
 * cancellation result show. The functions keep no state and call no service, so the same order and
 * access give the same result. Summaries and history entries hold their state in `orderState`,
 * details in `status`; the functions copy it to `orderStatus` before they ask the shared trade
 * helpers for texts and amounts.
 */
import { type Time, daysBetween, formatDate } from '@shared/dates';
import { type Labels } from '@shared/labels';
import { EOtherOrderStatus, EReserveStatus, EplaneOrderStatus } from '../../core/order.enums';
import { type PriceBreakdown } from '../../core/prices';
import { type Spending, amountOf, costOf, stateOf, totalLabelOf } from '../../core/trade';
import {
  type OrderCard,
  type OrderNotice,
  type OrderAccess,
  type OrderStatus,
  type Stamp,
  type Trade,
  awaitsPayment,
  isClosed,
  showsState,
} from '../../orders';
import { type TicketInfo } from '../../orders/pages';
import { type HotelOrderDetail, type HotelOrderHistoryEntry, type HotelOrderSummary } from '../client/hotel-order';

/* What the hotel order pages show in each state of an order. */

const { WAIT_CONFIRM, WAIT_CHANGE, TICKET_CONFIRGING, SUCCESS_CONFIEM, ROOM_REFUND_FAIL, ROOM_REFUND_SUCCESS } =
  EplaneOrderStatus;

/**
 * The two times are all that the date helpers need, so summaries, details and history entries can
 * be passed directly.
 */
interface Stay {
  checkinTime: Time;
  checkoutTime: Time;
}

/**
 * If the difference isn't a usable number, the result is 0, so the pages don't show "NaN晚".
 */
export const checkInDays = ({ checkinTime, checkoutTime }: Stay): number => daysBetween(checkinTime, checkoutTime) || 0;

/**
 * For a stay from 5 to 6 March, this gives "03月05日 至 03月06日". The year is left out.
 */
export const daysOf = ({ checkinTime, checkoutTime }: Stay): string =>
  [checkinTime, checkoutTime].map((day) => formatDate(day, 'MM月DD日')).join(' 至 ');

/**
 * In the list, just these two results get a stamp; `hotelCardOf` uses an empty array for other
 * states. The history has its own, wider rule in `refundStates`.
 */
const listStamps: Partial<Record<number, Stamp[]>> = {
  [EplaneOrderStatus.SUCCESS_CHANGE]: ['change'],
  [EplaneOrderStatus.SUCCESS_REFUND_MONEY]: ['refund'],
};

/**
 * An order has two states here. `orderState` decides the text, the offer to pay and the stamps,
 * while `orderStatus` can grey the card. With `orderState` 18 and `orderStatus` 17, the card
 * therefore has a refund stamp and is grey as well. Payment needs both an open trade and one of
 * the two waiting states. Missing customers give an empty list of tickets.
 */
export function hotelCardOf(order: HotelOrderSummary): OrderCard {
  const { orderState, orderStatus, customerName, customers } = order;
  return {
    trade: order,
    state: showsState(order) ? stateOf({ ...order, orderStatus: orderState }) : undefined,
    offersPayment: awaitsPayment(order) && [WAIT_CONFIRM, WAIT_CHANGE].includes(orderState),
    greyed: isClosed(order) || orderStatus === EplaneOrderStatus.WAIT_REFUND_MONEY,
    stamps: listStamps[orderState] ?? [],
    names: customerName?.replaceAll(',', '、'),
    tickets: (customers ?? []).map((guest) => ({
      orderId: guest.orderId,
      name: guest.customerName,
      grade: guest.roomProductTypeName,
      payPrice: amountOf({ ...order, orderStatus: orderState, payPrice: guest.payPrice }),
    })),
  };
}

const { ROOM_CANCELLING, ROOM_CANCELLED } = EOtherOrderStatus;
/**
 * The type is widened to numbers because the states come from two enums and are compared with a
 * plain number.
 */
const refundStates: number[] = [ROOM_CANCELLING, ROOM_CANCELLED, ROOM_REFUND_FAIL, ROOM_REFUND_SUCCESS];
const amountLabels: Labels = { [ROOM_REFUND_SUCCESS]: '应退款', [SUCCESS_CONFIEM]: '预订总金额' };

export function historyCardOf({ orderState, ...entry }: Trade & Pick<HotelOrderHistoryEntry, 'orderState'>) {
  // The history may deliver the state as text. `includes` compares strictly, so without the
  // conversion '14' would match no refund state and lose its stamp.
  const orderStatus = Number(orderState);
  const stamps: Stamp[] = refundStates.includes(orderStatus) ? ['refund'] : [];
  return { state: stateOf({ ...entry, orderStatus }), stamps, amountLabel: amountLabels[orderStatus] };
}

interface OrderView {
  order: HotelOrderDetail;
  notice?: OrderNotice;
  status: OrderStatus;
  due: OrderAccess['due'];
  canCancel: boolean;
  canBookAgain: boolean;
}

/** If `isOwn` is false, the user can't cancel the order. A page opened from the order's history also passes false. */
export function viewOf(order: HotelOrderDetail, { isOwn, due }: OrderAccess): OrderView {
  const { status } = order;
  // An amount of 0 is still shown as an amount; only null or undefined leads to the text for an
  // unsettled price further down.
  const { amountLabel, amount } = costOf(moneyOf(order));
  const caption = stateOf(moneyOf(order), !!due);
  const updateTime = formatDate(order.updateTime, 'YYYY-MM-DD HH:mm:ss');
  // The facts are built for each order but reach the page only inside the notice, which exists
  // just for a failed refund.
  const facts: OrderNotice['facts'] = [
    ['退款总额', order.refundPrice],
    ['失败原因', '供应商不退'],
  ];
  return {
    order,
    notice:
      status === EplaneOrderStatus.TICKET_REFUND_FAIL
        ? { title: caption ?? '', failed: true, updateTime, facts }
        : undefined,
    status: {
      caption,
      amountLabel,
      ...(amount == null ? { unsettled: '待确认' } : { amount }),
      failedAt: status === EplaneOrderStatus.TICKET_OUT_FAIL ? updateTime : undefined,
    },
    due,
    canCancel: isOwn && !!order.allowsReturn && [TICKET_CONFIRGING, SUCCESS_CONFIEM].includes(status),
    canBookAgain: status === ROOM_REFUND_FAIL,
  };
}

/**
 * Details name their state `status`, while the shared trade functions read `orderStatus`. The copy
 * must come after the spread so that it wins over a field of that name in the order.
 */
const moneyOf = (order: HotelOrderDetail): Spending => ({ ...order, orderStatus: order.status });

/** The price details: the refund if the room was cancelled, otherwise the price of each night. */
export function breakdownOf(order: HotelOrderDetail): PriceBreakdown {
  const { payPrice, roomPrice, tax, poundage, refundPrice } = order;
  // Both forms of the breakdown share these fields. `priceType` then tells them apart: 0 comes
  // with the nightly prices, 1 with the refund.
  const whole = { tripType: 'hotel', customerNum: order.customers?.length ?? 0, totalPrice: payPrice } as const;
  if (order.status !== ROOM_REFUND_SUCCESS) {
    return { ...whole, totalLabel: totalLabelOf(moneyOf(order)), priceType: 0, hotelPriceList: order.dayPrice };
  }
  // Without a `refundPrice`, the card shows the whole price as refunded, or 0 if the fee is as high as the price.
  const returned = refundPrice || (poundage === payPrice ? 0 : payPrice);
  const priceDetail = { payPrice, roomPrice, tax, poundage, return: returned, peopleNum: 1 };
  return { ...whole, priceType: 1, priceDetail };
}

/** `refundChangeInfo` says how much the user loses. */
export const questionOf = ({ refundChangeInfo, payPrice }: HotelOrderDetail) => ({
  title: '确定要退订吗？',
  message: [
    refundChangeInfo || '能否退款以酒店确认为准。',
    ...(payPrice ? [`已支付房费 ¥${Number(payPrice)}`] : []),
  ].join('\n'),
  no: '暂不退订',
  yes: '确认退订',
});

/** The data for the page that opens after a cancellation. */
export function cancellationOf({ payPrice, feeList, customers }: HotelOrderDetail): TicketInfo {
  // Both price fields carry what the user paid, not the amount that will be refunded.
  return {
    price: payPrice,
    allPrice: payPrice,
    hotelPriceList: feeList,
    peopleNum: customers?.length ?? 0,
    tmc: 'ctrip',
    status: EReserveStatus.RETURN,
    orderType: 'hotel',
  };
}
