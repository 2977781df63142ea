/*
 * Links an account to the `jpushId` under which its device gets push messages.
 */
import { table } from '../core/database';

export interface PushDevice {
  jpushId: string;
  accountId: string;
}

export const pushDevices = table<PushDevice>('PushDevice');
