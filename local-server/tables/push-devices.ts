import { table } from '../core/database';

/** A phone that receives push messages for an account. */
export interface PushDevice {
  jpushId: string;
  accountId: string;
}

export const pushDevices = table<PushDevice>('PushDevice');
