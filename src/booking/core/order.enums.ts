import { type Labels } from '@shared/labels';

/** The states of flight, train and hotel orders and of their payment. `EOtherOrderStatus` has the remaining states. */
export enum EplaneOrderStatus {
  SUCCESS_OUT = 3,
  WAIT_CHANGE = 5,
  TICKET_CHANGEING = 6,
  /** The state of the old ticket after a change. */
  SUCCESS_CHANGE = 7,
  TICKET_REFUNDING = 8,
  WAIT_CONFIRM = 10,
  TICKET_CONFIRGING = 11,
  SUCCESS_CONFIEM = 12,
  /** A state of the payment, so compare it with `orderPayStatus` only. */
  WAIT_PAY = 15,
  WAIT_REFUND_MONEY = 17,
  SUCCESS_REFUND_MONEY = 18,
  TICKET_OUT_FAIL = 21,
  TICKET_CHANGE_FAIL = 22,
  TICKET_REFUND_FAIL = 23,
  /** The state of the new ticket after a change. */
  NEW_SUCCESS_CHANGE = 24,
  TICKET_REFUND_SUCCESS = 25,
  SUCCESS_REFUND = TICKET_REFUND_SUCCESS,
  ROOM_REFUND_FAIL = 26,
  ROOM_REFUND_SUCCESS = 27,
}

/** The states that `EplaneOrderStatus` doesn't have. */
export enum EOtherOrderStatus {
  /** The price of a flight has changed, and the traveller has to accept or refuse it. */
  PRICE_CHANGED = 0,
  WAIT_TICKET = 1,
  TICKETING = 2,
  CANCELLED = 4,
  TICKET_RETURNED = 9,
  ROOM_CANCELLING = 13,
  ROOM_CANCELLED = 14,
  PAID = 16,
  ON_ACCOUNT = 19,
  PAY_AT_DESK = 20,
}

export const EplaneOrderStatusText: Labels = {
  1: '待出票',
  2: '出票中',
  3: '出票成功',
  4: '已取消',
  5: '待改签',
  6: '改签中',
  7: '已改签',
  8: '退票中',
  9: '已退票',
  10: '待确认',
  11: '确认中',
  12: '已确认',
  13: '退订中',
  14: '已退订',
  15: '待支付',
  16: '已支付',
  17: '待退款',
  18: '已退款',
  19: '已记账',
  20: '前台现付',
  21: '出票失败',
  22: '改签失败',
  23: '退票失败',
  24: '改签成功',
  25: '退票成功',
  26: '退房失败',
  27: '退房成功',
};

export const priceChanged = '价格变动';

/** The type of a request to the supplier. `ORDER` is 0, so `if (status)` would skip it. */
export enum EReserveStatus {
  ORDER = 0,
  CHANGE = 1,
  RETURN = 2,
}

/** The `orderType` of an order. A hotel booking is a "masterOrder". */
export type OrderKind = 'order' | 'masterOrder' | 'change' | 'return';

/** The keys are the values of `tmc` in an offer, and of `supplierName` in an order. */
export const ESupplierNameText: Readonly<Partial<Record<string, string>>> = {
  meiya: '美亚商旅',
  ctrip: '携程商旅',
};

/** The `feeType` of an entry in a flight order's list of fees. */
export enum EPlaneFeeType {
  service = 'service',
  /** The fee for a change or a refund. */
  procedures = 'procedures',
  taxation = 'taxation',
  payment = 'payment',
  ticket = 'ticket',
  refundPrice = 'refundPrice',
  fuel = 'fuel',
  construction = 'construction',
  discount = 'discount',
}

const tones: Record<string, number[]> = {
  done: [EplaneOrderStatus.SUCCESS_OUT, EplaneOrderStatus.SUCCESS_CONFIEM, EplaneOrderStatus.NEW_SUCCESS_CHANGE],
  warn: [
    EplaneOrderStatus.TICKET_OUT_FAIL,
    EplaneOrderStatus.TICKET_CHANGE_FAIL,
    EplaneOrderStatus.TICKET_REFUND_FAIL,
    EplaneOrderStatus.ROOM_REFUND_FAIL,
  ],
  off: [
    EOtherOrderStatus.CANCELLED,
    EOtherOrderStatus.TICKET_RETURNED,
    EOtherOrderStatus.ROOM_CANCELLED,
    EplaneOrderStatus.SUCCESS_CHANGE,
    EplaneOrderStatus.SUCCESS_REFUND_MONEY,
    EplaneOrderStatus.TICKET_REFUND_SUCCESS,
    EplaneOrderStatus.ROOM_REFUND_SUCCESS,
  ],
};

/** The CSS class that colours the `.cf-tag` of an order's state. `state` is the text of the tag. */
export function toneOf(state: string): string {
  const isOf = (code: number) => EplaneOrderStatusText[code] === state;
  return Object.keys(tones).find((tone) => tones[tone].some(isOf)) ?? 'mark';
}

const standing: number[] = [
  EOtherOrderStatus.WAIT_TICKET,
  EOtherOrderStatus.TICKETING,
  EplaneOrderStatus.SUCCESS_OUT,
  EplaneOrderStatus.WAIT_CHANGE,
  EplaneOrderStatus.TICKET_CHANGEING,
  EplaneOrderStatus.WAIT_CONFIRM,
  EplaneOrderStatus.TICKET_CONFIRGING,
  EplaneOrderStatus.SUCCESS_CONFIEM,
  EOtherOrderStatus.PAID,
  EOtherOrderStatus.ON_ACCOUNT,
  EOtherOrderStatus.PAY_AT_DESK,
  EplaneOrderStatus.TICKET_CHANGE_FAIL,
  EplaneOrderStatus.TICKET_REFUND_FAIL,
  EplaneOrderStatus.NEW_SUCCESS_CHANGE,
  EplaneOrderStatus.ROOM_REFUND_FAIL,
];

/**
 * Whether an order is paid, and neither refunded nor cancelled nor about to be, so the traveller needs no other order.
 * Also true while the user has to accept a new price.
 */
export const isValidOrder = (state: string | undefined): boolean =>
  state === priceChanged || standing.some((code) => EplaneOrderStatusText[code] === state);

const atWork: number[] = [
  EOtherOrderStatus.WAIT_TICKET,
  EOtherOrderStatus.TICKETING,
  EplaneOrderStatus.TICKET_CHANGEING,
  EplaneOrderStatus.TICKET_REFUNDING,
  EplaneOrderStatus.TICKET_CONFIRGING,
  EOtherOrderStatus.ROOM_CANCELLING,
];

/** Whether a supplier is still working on an order, so the order's state will change by itself. */
export const isInProgress = (state: string | undefined): boolean =>
  atWork.some((code) => EplaneOrderStatusText[code] === state);
