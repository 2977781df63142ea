import { date, now } from '@shared/dates';
import { type CarOrder } from '../core/car-order';
import { ECarOrderStatus, isWithDriver } from '../core/car.enums';

const { CONFIRM, WAIT_TAKE, WAIT_PAY, FINISH, CANCEL, DRIVER_CANCEL, PASSENGER_CANCEL, TIMEOUT } = ECarOrderStatus;

/** How many minutes after a ride the user can still call the driver. */
const callableFor = 30;

interface DetailBlocks {
  total: boolean;
  driver: boolean;
  /** Whether to show when, by whom and why the order was cancelled. */
  cancellation: boolean;
  appraisal: CarOrder['commont'];
  action?: 'call' | 'cancel' | 'service' | 'pay' | 'appraise';
}

/** Selects the parts of the order's page for its current state. */
export function blocksOf({ orderStatus: status, price, commont, driver }: CarOrder): DetailBlocks {
  return {
    total: !!price && String(price) !== 'NaN' && Number(price) !== 0,
    // In an unpaid order, all fields of `driver` are empty.
    driver: ![WAIT_TAKE, PASSENGER_CANCEL, TIMEOUT].includes(status) && Object.values(driver ?? {}).some(Boolean),
    cancellation: status === CANCEL || status === DRIVER_CANCEL,
    appraisal: status === FINISH ? commont : undefined,
    action: actionOf(status, !!commont),
  };
}

function actionOf(status: ECarOrderStatus, isAppraised: boolean): DetailBlocks['action'] {
  if (status === CONFIRM) return 'call';
  if (status === WAIT_TAKE) return 'cancel';
  if (isWithDriver(status)) return 'service';
  if (status === WAIT_PAY) return 'pay';
  return status === FINISH && !isAppraised ? 'appraise' : undefined;
}

/**
 * Whether the user can call the driver. `before` is the previous result, which stays if the end of a finished ride is
 * unknown.
 */
export function diffMoment({ orderStatus: status, finishTime }: CarOrder, before: boolean): boolean {
  if (status === CANCEL || status === DRIVER_CANCEL) return false;
  if (status !== FINISH) return true;
  return finishTime ? now().diff(date(finishTime), 'minute') < callableFor : before;
}
