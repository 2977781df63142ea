import { type EAgent, type EBusinessCarType, type ECarOrderStatus, EOrderType } from './car.enums';

/** In the map service's coordinates. */
export interface Position {
  longitude: number;
  latitude: number;
}

/** Where a ride starts or ends. */
export interface RidePlace extends Position {
  /** Empty as long as the place is not chosen. */
  displayName: string;
  address: string;
  detailAddress?: string;
}

export interface Passenger {
  name: string;
  phone: string;
}

/** Its fields are empty until a driver has taken the order. */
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

/** Amounts are yuan, times ISO texts. */
export interface CarOrder {
  id: string;
  orderNo: string;
  orderStatus: ECarOrderStatus;
  orderType: EOrderType;
  cityId: string;
  from: RidePlace;
  to: RidePlace;
  /** Where the user was when ordering. */
  orderLocation: Position;
  passengers: Passenger[];
  isInsteadCall: boolean;
  isInsured?: boolean;
  carType: EBusinessCarType;
  /** The providers that were called. The first is the driver's. */
  agents?: EAgent[];
  estimatePrice: number;
  price?: number | string | null;
  /** Of the advance payment. */
  tradeId: string;
  deviceUuid: string;
  deviceIp: string;

  createTime: string;
  departAt?: string | null;
  /** When a driver took it. */
  striveTime?: string | null;
  finishTime?: string | null;

  driver?: Driver | null;
  /** The newest last. */
  driverLocations?: Position[] | null;
  emergencyHelpUrl?: string | null;
  /** The passenger's appraisal. */
  commont?: { score: number; comment?: string | null } | null;
  orderCancelTime?: string;
  orderCancelPerson?: string;
  orderCancelReason?: string;
}

/** When a booked ride begins; nothing for one that was wanted at once. */
export const bookedTime = ({ orderType, departAt }: Partial<CarOrder>): string | undefined =>
  (orderType === EOrderType.MAKE_TIME && departAt) || undefined;

/** What a cancellation costs now: in yuan, and in percent of the estimated price. */
export interface CancelRule {
  amount?: number | null;
  proportion?: number | null;
}

/** The state that a page shows. Its widgets share the record. */
export interface ShownStatus {
  carOrderStatus: ECarOrderStatus;
}

/** What the driver's card shows. */
export interface ShownDriver extends Driver {
  carType?: EBusinessCarType;
  agent?: EAgent;
}

export function driverOf({ driver, carType, agents }: CarOrder): ShownDriver {
  return { ...driver, carType, agent: agents?.[0] };
}

export const noPlace = (): RidePlace => ({ displayName: '', address: '', latitude: 0, longitude: 0 });
