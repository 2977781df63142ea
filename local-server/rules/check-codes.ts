import { ERR } from '@api/errors';
import { type Database } from '../core/database';
import { checkCodes, provenMobiles } from '../tables/check-codes';

const validFor = 10 * 60 * 1000;

/** No message is sent: the code is always the same. */
export function sendCheckCode(db: Database, mobile: string): { ticket: string } {
  if (!/^1\d{10}$/.test(mobile)) throw ERR.MOBILE_NOT_CORRECT();
  return { ticket: db.table(checkCodes).create({ mobile, code: '123456' }).id };
}

/** Whether a typed code is right. A right one works once, for the number it was sent to. */
export function useCheckCode(
  db: Database,
  { mobile, msgCode, msgTicket }: { mobile: string; msgCode: string; msgTicket: string },
): boolean {
  const sent = db.table(checkCodes).get(msgTicket);
  const isRight = sent?.mobile === mobile && sent.code === msgCode && Date.now() - sent.createdAt.getTime() < validFor;
  if (isRight) db.table(checkCodes).delete(msgTicket);
  return isRight;
}

export function proveMobile(db: Database, mobile: string): string {
  return db.table(provenMobiles).create({ mobile }).id;
}

export function useProof(db: Database, { mobile, msgTicket }: { mobile: string; msgTicket: string }): boolean {
  const proven = db.table(provenMobiles).get(msgTicket);
  const isGood = proven?.mobile === mobile && Date.now() - proven.createdAt.getTime() < validFor;
  if (isGood) db.table(provenMobiles).delete(msgTicket);
  return isGood;
}
