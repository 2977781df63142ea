import { type Labels } from '@shared/labels';

export enum EOrderType {
  NOW = 0,
  /** Booked for a later time. */
  MAKE_TIME = 1,
}

/** The page shows the ride types in this sequence. */
export enum EBusinessCarType {
  ORDINARY_EXPRESS = 'ORDINARY_EXPRESS',
  ENJOY_EXPRESS = 'ENJOY_EXPRESS',
  COMFORT = 'COMFORT',
  BUSINESS = 'BUSINESS',
  DELUXE = 'DELUXE',
}

export const EBusinessCarTypeText: Readonly<Partial<Record<string, string>>> = {
  [EBusinessCarType.ORDINARY_EXPRESS]: '普通快车',
  [EBusinessCarType.ENJOY_EXPRESS]: '优享快车',
  [EBusinessCarType.COMFORT]: '舒适型',
  [EBusinessCarType.BUSINESS]: '商务型',
  [EBusinessCarType.DELUXE]: '豪华型',
};

/** The companies that provide the cars. */
export enum EAgent {
  DIDI = 'DIDI',
  SHENZHOU = 'SHENZHOU',
  CAOCAO = 'CAOCAO',
  YIDAO = 'YIDAO',
}

export const EAgentText: Readonly<Partial<Record<string, string>>> = {
  [EAgent.DIDI]: '滴滴',
  [EAgent.SHENZHOU]: '神州',
  [EAgent.CAOCAO]: '曹操',
  [EAgent.YIDAO]: '易道',
};

export enum ECarOrderStatus {
  /** Not ordered yet. Only the app uses this status. */
  READY_CALL = -7,
  /** Waits for the company's advance payment. */
  CONFIRM = -6,
  INVALID = -5,
  PAY_FAILD = -4,
  DRIVER_CANCEL = -3,
  PASSENGER_CANCEL = -2,
  /** No driver accepted the order in time. */
  TIMEOUT = -1,
  WAIT_TAKE = 0,
  WAIT_DRIVER = 1,
  CANCEL = 2,
  DRIVER_ARRIVE = 3,
  DRIVERING = 4,
  /** After the ride, until the passenger confirms the fare. */
  WAIT_PAY = 5,
  FINISH = 6,
}

/** The titles of `CallCarPage`. */
export const ECarOrderStatusTitle: Labels = {
  [ECarOrderStatus.READY_CALL]: '确认呼叫',
  [ECarOrderStatus.PAY_FAILD]: '确认呼叫',
  [ECarOrderStatus.DRIVER_CANCEL]: '确认呼叫',
  [ECarOrderStatus.PASSENGER_CANCEL]: '确认呼叫',
  [ECarOrderStatus.TIMEOUT]: '确认呼叫',
  [ECarOrderStatus.WAIT_TAKE]: '等待接单',
  [ECarOrderStatus.WAIT_DRIVER]: '等待接驾',
  [ECarOrderStatus.CANCEL]: '确认呼叫',
  [ECarOrderStatus.DRIVER_ARRIVE]: '司机已到达',
  [ECarOrderStatus.DRIVERING]: '行程中',
  [ECarOrderStatus.WAIT_PAY]: '行程结束',
  [ECarOrderStatus.FINISH]: '行程结束',
};

/** The texts for the order list and an order's own page. */
export const ECarOrderStatusText: Labels = {
  [ECarOrderStatus.CONFIRM]: '账户确认中',
  [ECarOrderStatus.INVALID]: '无效订单',
  [ECarOrderStatus.PAY_FAILD]: '支付失败',
  [ECarOrderStatus.DRIVER_CANCEL]: '已取消',
  [ECarOrderStatus.PASSENGER_CANCEL]: '已取消',
  [ECarOrderStatus.TIMEOUT]: '超时未接单',
  [ECarOrderStatus.WAIT_TAKE]: '等待接单',
  [ECarOrderStatus.WAIT_DRIVER]: '等待接驾',
  [ECarOrderStatus.CANCEL]: '已取消',
  [ECarOrderStatus.DRIVER_ARRIVE]: '司机抵达',
  [ECarOrderStatus.DRIVERING]: '行程中',
  [ECarOrderStatus.WAIT_PAY]: '等待支付',
  [ECarOrderStatus.FINISH]: '已完成',
};

const { WAIT_DRIVER, DRIVER_ARRIVE, DRIVERING, CANCEL, DRIVER_CANCEL, PASSENGER_CANCEL, TIMEOUT } = ECarOrderStatus;

export const isWithDriver = (status: ECarOrderStatus) => [WAIT_DRIVER, DRIVER_ARRIVE, DRIVERING].includes(status);

export const isCancelled = (status: ECarOrderStatus) => [CANCEL, DRIVER_CANCEL, PASSENGER_CANCEL].includes(status);

export const noDriverHints: Labels = {
  [DRIVER_CANCEL]: '司机已取消订单，请重新下单',
  [TIMEOUT]: '附近无司机接单',
};
