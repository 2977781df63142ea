import { type CarOrder, type Driver } from '../../src/car/core/car-order';
import { type EAgent, type ECarOrderStatus } from '../../src/car/core/car.enums';
import { table } from '../core/database';

/** These fields never change after the order. */
type Wish =
  'orderType' | 'cityId' | 'from' | 'to' | 'orderLocation' | 'passengers' | 'isInsteadCall' | 'carType' | 'deviceUuid';

/** Amounts are in yuan. */
export interface Ride extends Pick<CarOrder, Wish> {
  /** The staff member who has ordered the car. */
  staffId: string;
  companyId: string;
  orderNo: string;
  status: ECarOrderStatus;
  /** When the ride reached its current state, in milliseconds. See `Clock.now()`. */
  since: number;
  /** A test keeps the ride in its current state. */
  isHeld?: boolean;

  /** The providers that the user has asked. Once there is a driver, the driver's provider comes first. */
  agents: EAgent[];
  isInsured: boolean;

  /** The amount that is paid in advance. */
  estimatePrice: number;
  /** The fare, or the fee for cancelling. */
  price: number;
  /** Absent for sample rides, for which no money moves. */
  tradeId?: string;

  createTime: Date;
  departAt?: Date;
  striveTime?: Date;
  finishTime?: Date;
  driver?: Driver;
  appraisal?: { score: number; comment: string };
  cancellation?: { time: Date; person: string; reason: string };
}

export const rides = table<Ride>('CarOrder');
