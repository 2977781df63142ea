/*
 * Checks that somebody holds a mobile number, by means of rows that are deleted once used. The id
 * of a stored code is the ticket that `useCheckCode` needs, and `proveMobile` stores a second kind
 * of row, whose id `useProof` accepts in the same way. Both kinds expire at the same age.
 */
import { ERR } from '@api/errors';
import { type Database, type Stored } from '../core/database';
import { checkCodes, provenMobiles } from '../tables/check-codes';

const validFor = 10 * 60 * 1000;

/** No SMS is sent: the code is always the same. */
export function sendCheckCode(db: Database, mobile: string): { ticket: string } {
  if (!/^1\d{10}$/.test(mobile)) throw ERR.MOBILE_NOT_CORRECT();
  return { ticket: db.table(checkCodes).create({ mobile, code: '123456' }).id };
}

/** A code works only once, and only for the number to which it was sent. */
export function useCheckCode(
  db: Database,
  { mobile, msgCode, msgTicket }: { mobile: string; msgCode: string; msgTicket: string },
): boolean {
  const sent = db.table(checkCodes).get(msgTicket);
  // A failed attempt returns before the delete, so after a typing error the same ticket still
  // works.
  if (sent?.mobile !== mobile || sent?.code !== msgCode || !isFresh(sent)) return false;
  db.table(checkCodes).delete(msgTicket);
  return true;
}

export function proveMobile(db: Database, mobile: string): string {
  return db.table(provenMobiles).create({ mobile }).id;
}

export function useProof(db: Database, { mobile, msgTicket }: { mobile: string; msgTicket: string }): boolean {
  const proven = db.table(provenMobiles).get(msgTicket);
  if (proven?.mobile !== mobile || !isFresh(proven)) return false;
  db.table(provenMobiles).delete(msgTicket);
  return true;
}

/**
 * An unknown ticket arrives here as undefined and counts as expired. At exactly ten minutes a row
 * is already too old.
 */
const isFresh = (given?: Stored): boolean => !!given && Date.now() - given.createdAt.getTime() < validFor;
