import { type CarOrder, type Driver } from '../../src/car/core/car-order';
import { type EAgent, type ECarOrderStatus } from '../../src/car/core/car.enums';
import { table } from '../core/database';

/** What stays as the app has ordered it. */
type Wish =
  'orderType' | 'cityId' | 'from' | 'to' | 'orderLocation' | 'passengers' | 'isInsteadCall' | 'carType' | 'deviceUuid';

/** An order for a car. Amounts are yuan. */
export interface Ride extends Pick<CarOrder, Wish> {
  /** Who has ordered it. */
  staffId: string;
  companyId: string;
  orderNo: string;
  status: ECarOrderStatus;
  /** When the ride came into its state, on the server's clock. */
  since: number;
  /** A test keeps it in its state. */
  isHeld?: boolean;

  /** Once there is a driver, his provider is the first. */
  agents: EAgent[];
  isInsured: boolean;

  /** What is paid in advance. */
  estimatePrice: number;
  /** The fare, or the fee for cancelling. */
  price: number;
  /** Sample rides have none, and move no money. */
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
