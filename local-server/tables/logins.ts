import { table } from '../core/database';

/** A login on one device. `id` is the `tokenId` that the app sends with its signature. */
export interface Login {
  accountId: string;
  /** A secret that only the server and the app know. The app signs its requests with it. */
  token: string;
  /** The staff record that the user works with. People in several companies can change it. */
  staffId?: string;
}

export const logins = table<Login>('Login');
