import { table } from '../core/database';

/** The record's `id` is the ticket that the app sends back with the code. */
interface CheckCode {
  mobile: string;
  code: string;
}

export const checkCodes = table<CheckCode>('CheckCode');

/** A mobile number whose owner has entered the right SMS code. The record's `id` is the ticket for the next step. */
export const provenMobiles = table<{ mobile: string }>('ProvenMobile');
