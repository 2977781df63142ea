import { type EAgent, type EBusinessCarType, type ECarOrderStatus, EOrderType } from './car.enums';

/** A position in the map service's coordinates. */
export interface Position {
  longitude: number;
  latitude: number;
}

export interface RidePlace extends Position {
  /** Empty until the place is chosen. */
  displayName: string;
  address: string;
  detailAddress?: string;
}

export interface Passenger {
  name: string;
  phone: string;
}

/** All fields are empty until a driver has accepted the order. */
export interface Driver {
  driverName?: string;
  driverAvatar?: string;
  driverLevel?: number | string;
  driverOrderCount?: number;
  driverPhone?: string;
  /** The number plate. */
  driverCard?: string;
  driverCarColor?: string;
  driverCarType?: string;
}

/** Amounts are in yuan, times are ISO texts. */
export interface CarOrder {
  id: string;
  orderNo: string;
  orderStatus: ECarOrderStatus;
  orderType: EOrderType;
  cityId: string;
  from: RidePlace;
  to: RidePlace;
  /** The user's position when the order was made. */
  orderLocation: Position;
  passengers: Passenger[];
  isInsteadCall: boolean;
  isInsured?: boolean;
  carType: EBusinessCarType;
  /** The called providers. The driver's provider comes first. */
  agents?: EAgent[];
  estimatePrice: number;
  price?: number | string | null;
  /** The id of the advance payment. */
  tradeId: string;
  deviceUuid: string;
  deviceIp: string;

  createTime: string;
  departAt?: string | null;
  /** When a driver accepted the order. */
  striveTime?: string | null;
  finishTime?: string | null;

  driver?: Driver | null;
  /** The car's positions, the newest last. */
  driverLocations?: Position[] | null;
  emergencyHelpUrl?: string | null;
  /** The passenger's rating. */
  commont?: { score: number; comment?: string | null } | null;
  orderCancelTime?: string;
  orderCancelPerson?: string;
  orderCancelReason?: string;
}

/** Undefined if the car should come immediately. */
export const bookedTime = ({ orderType, departAt }: Partial<CarOrder>): string | undefined =>
  (orderType === EOrderType.MAKE_TIME && departAt) || undefined;

/** The fee for cancelling now: `amount` in yuan, and `proportion` in percent of the estimated price. */
export interface CancelRule {
  amount?: number | null;
  proportion?: number | null;
}

/** The page and its components share this object. */
export interface ShownStatus {
  carOrderStatus: ECarOrderStatus;
}

export interface ShownDriver extends Driver {
  carType?: EBusinessCarType;
  agent?: EAgent;
}

export function driverOf({ driver, carType, agents }: CarOrder): ShownDriver {
  return { ...driver, carType, agent: agents?.[0] };
}

export const noPlace = (): RidePlace => ({ displayName: '', address: '', latitude: 0, longitude: 0 });
