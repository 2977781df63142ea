import { createHmac, randomBytes } from 'node:crypto';
import { isSame } from '../access/logins';
import { type Database } from '../core/database';
import { accounts, passwords } from '../tables/accounts';

/** A signed permission to change an account without its password. */
export interface Permission {
  accountId: string;
  sign: string;
  /** The expiry time. The app sends it back as a text. */
  timestamp: string | number;
}

/**
 * A signed permission lets its holder change this data once. After the change, the signature no longer fits, because it
 * contains the data.
 */
const states = {
  resetPassword: (db: Database, id: string) => db.table(passwords).need(id).digest,
  activateEmail(db: Database, id: string) {
    const { email, isValidateEmail } = db.table(accounts).need(id);
    return `${email} ${!!isValidateEmail}`;
  },
};

type Purpose = keyof typeof states;

const key = randomBytes(32);

export function permit(db: Database, purpose: Purpose, accountId: string, milliseconds: number): Permission {
  const timestamp = Date.now() + milliseconds;
  return { accountId, sign: signed(db, purpose, accountId, timestamp), timestamp };
}

/** Also true for an expired permission. */
export function isGenuine(db: Database, purpose: Purpose, { accountId, sign, timestamp }: Permission): boolean {
  return !!db.table(accounts).get(accountId) && isSame(signed(db, purpose, accountId, timestamp), String(sign));
}

export function isPermitted(db: Database, purpose: Purpose, permission: Permission): boolean {
  return isGenuine(db, purpose, permission) && Number(permission.timestamp) > Date.now();
}

function signed(db: Database, purpose: Purpose, accountId: string, timestamp: string | number): string {
  const content = [purpose, accountId, timestamp, states[purpose](db, accountId)].join('|');
  return createHmac('md5', key).update(content).digest('hex');
}
