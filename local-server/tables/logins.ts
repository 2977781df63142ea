import { table } from '../core/database';

/** A login on one device. `id` is the `tokenId` that the app sends with its signature. */
export interface Login {
  accountId: string;
  /** A secret that only the server and the app know. The app signs its requests with it. */
  token: string;
  /** The staff record with which the user works. Users in several companies can switch to another staff record. */
  staffId?: string;
}

export const logins = table<Login>('Login');
