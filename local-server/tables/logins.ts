import { table } from '../core/database';

/** A login on one device. The record's `id` is the `tokenId` that the app sends with its signature. */
export interface Login {
  accountId: string;
  /** A secret with which the app signs its requests. */
  token: string;
  /** The user's current staff record. Users in several companies can switch to another record. */
  staffId?: string;
}

export const logins = table<Login>('Login');
