import { formatDate } from '@shared/dates';
import { type CarOrder, type Passenger, type Position, type RidePlace } from './car-order';
import { type EAgent, type EBusinessCarType, type EOrderType } from './car.enums';

export type RideEnd = 'depart' | 'arrive';

export interface DepartArrivePlace {
  departPlace: RidePlace;
  arrivePlace: RidePlace;
}

/** Asks what a ride would cost. */
export interface EstimateRequest {
  cityId: string;
  orderType: EOrderType;
  /** Empty without a booked time. */
  departTime: string;
  fromLocation: RidePlace;
  toLocation: RidePlace;
  carType: EBusinessCarType;
}

/** Orders a ride. Type, price and providers follow the user's ticks; time and policy are added with the call. */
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
  /** The highest among the ticked offers, in yuan. */
  estimatePrice: number;
  agents: EAgent[];
  departAt?: string;
  remark: string;
  deviceUUID: string;
  appTime: Date | string;
  ruleId?: string;
  limitedPrice?: number;
}

/** Asks for a page of the rides. */
export interface OrderQuery {
  /** The page, from 1. */
  index: number;
  size: number;
  desc: boolean;
  /** 0: all; 1: those that the user booked; 2: those in which the user rides. */
  filter: number;
}

/** What a passenger thinks of a ride. */
export interface Appraisal {
  id: string;
  /** 1 to 5. */
  score: number;
  comment: string;
}

/** All that is needed to show the offers for a ride and to call one. */
export interface NewRide {
  departArrivePlace: DepartArrivePlace;
  callParam: EstimateRequest;
  creatOrderParam: OrderRequest;
}

/** The ride of an order once more, in case it has to be called anew. */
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
