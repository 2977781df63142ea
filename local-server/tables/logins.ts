import { table } from '../core/database';

/** Somebody is signed in on some device. The record's `id` is the `tokenId` that the app signs with. */
export interface Login {
  accountId: string;
  /** Secret shared with the app, which proves with it that it knows the login. */
  token: string;
  /** The staff record that the person acts as. */
  staffId?: string;
}

export const logins = table<Login>('Login');
