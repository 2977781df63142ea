import { ECarOrderStatus, isWithDriver } from '../core/car.enums';

const { READY_CALL, WAIT_TAKE, WAIT_PAY, CANCEL, PASSENGER_CANCEL } = ECarOrderStatus;

/** After these seconds without a driver, the page suggests more providers (`timeout3`) or cancelling (`timeout10`). */
const timeout3 = 180;
const timeout10 = 300;

export type RidePanel = 'offers' | 'call more' | 'give up' | 'driver' | 'fare' | 'none';

export interface Wait {
  seconds: number;
  /** Whether the user has tapped 继续等待. */
  isWating: boolean;
  /** How many providers were called. */
  providers: number;
}

export function panelFor(status: ECarOrderStatus, { seconds, isWating, providers }: Wait): RidePanel {
  if (isWithDriver(status)) return 'driver';
  if (status === WAIT_PAY) return 'fare';
  if (![READY_CALL, WAIT_TAKE, PASSENGER_CANCEL, CANCEL].includes(status)) return 'none';
  if (isWating || seconds < timeout3) return 'offers';
  if (status !== WAIT_TAKE) return 'none';
  if (seconds >= timeout10) return 'give up';
  return providers <= 1 ? 'call more' : 'none';
}
