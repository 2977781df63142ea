import { formatDate } from '@shared/dates';
import { type CarOrder, type Passenger, type Position, type RidePlace } from './car-order';
import { type EAgent, type EBusinessCarType, type EOrderType } from './car.enums';

export type RideEnd = 'depart' | 'arrive';

export interface DepartArrivePlace {
  departPlace: RidePlace;
  arrivePlace: RidePlace;
}

export interface EstimateRequest {
  cityId: string;
  orderType: EOrderType;
  /** Empty if the car should come immediately. */
  departTime: string;
  fromLocation: RidePlace;
  toLocation: RidePlace;
  carType: EBusinessCarType;
}

/**
 * The order for a ride. The ticked offers set its car type, price and providers. `RideCall` adds the time and the
 * company's rule.
 */
export interface OrderRequest {
  cityId: string;
  from: RidePlace;
  to: RidePlace;
  orderLocation: Position;
  passengers: Passenger[];
  orderType: EOrderType;
  isInsteadCall: boolean;
  isInsured: boolean;
  carType: EBusinessCarType | '';
  /** The highest price of the ticked offers, in yuan. */
  estimatePrice: number;
  agents: EAgent[];
  departAt?: string;
  remark: string;
  deviceUUID: string;
  appTime: Date | string;
  ruleId?: string;
  limitedPrice?: number;
}

export interface OrderQuery {
  /** The page number, starting at 1. */
  index: number;
  size: number;
  desc: boolean;
  /** 0: all rides, 1: rides that the user ordered, 2: rides that the user takes. */
  filter: number;
}

export interface Appraisal {
  id: string;
  /** From 1 to 5. */
  score: number;
  comment: string;
}

/** The parameters of `CallCarPage` for a new ride. */
export interface NewRide {
  departArrivePlace: DepartArrivePlace;
  callParam: EstimateRequest;
  creatOrderParam: OrderRequest;
}

/** The ride of an existing order, for showing it or ordering it again. */
export function rideOf(order: CarOrder): NewRide {
  const { cityId, from, to, orderType, carType, passengers, isInsteadCall, estimatePrice, orderLocation } = order;
  const departTime = formatDate(order.departAt, 'ddd MMM DD YYYY HH:mm:ss [GMT]ZZ');
  return {
    departArrivePlace: { departPlace: from, arrivePlace: to },
    callParam: { cityId, fromLocation: from, toLocation: to, orderType, carType, departTime },
    creatOrderParam: {
      ...{ cityId, from, to, passengers, orderType, isInsteadCall, estimatePrice, carType, orderLocation },
      isInsured: order.isInsured ?? false,
      departAt: order.departAt ?? undefined,
      remark: '',
      agents: [...(order.agents ?? [])],
      deviceUUID: order.deviceUuid,
      appTime: order.createTime,
    },
  };
}
