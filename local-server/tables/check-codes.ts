import { table } from '../core/database';

/** An SMS code that was sent. Its `id` is the ticket that the app hands back with the code. */
interface CheckCode {
  mobile: string;
  code: string;
}

export const checkCodes = table<CheckCode>('CheckCode');

/** A number that somebody has proved to be theirs, for a step that follows. Its `id` is the ticket for that step. */
export const provenMobiles = table<{ mobile: string }>('ProvenMobile');
