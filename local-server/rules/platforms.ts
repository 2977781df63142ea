import { randomBytes } from 'node:crypto';
import { type Database, type Row } from '../core/database';
import { type Account, accounts } from '../tables/accounts';
import { type Platform, platformBindings, platformCodes } from '../tables/platforms';

const validFor = 10 * 60 * 1000;

/** The code that a platform, such as WeChat Work, gives the app to sign a person in. */
export function newPlatformCode(db: Database, platform: Platform, accountId: string): string {
  const bytes = randomBytes(16);
  // The office messenger `wangXin` passes the code in a cookie, the others in the app's address.
  const id = platform === 'wangXin' ? bytes.toString('base64') : bytes.toString('hex');
  return db.table(platformCodes).create({ id, platform, accountId }).id;
}

/** A code works only once. `wangXin` sends a cookie instead, which stays valid. */
export function accountBehind(db: Database, platform: Platform, code: string): Row<Account> | undefined {
  const given = db.table(platformCodes).get(code);
  if (given?.platform !== platform) return undefined;
  if (platform !== 'wangXin') {
    db.table(platformCodes).delete(code);
    if (Date.now() - given.createdAt.getTime() > validFor) return undefined;
  }
  return isBound(db, platform, given.accountId) ? db.table(accounts).get(given.accountId) : undefined;
}

export function isBound(db: Database, platform: Platform, accountId: string): boolean {
  return !!db.table(platformBindings).first({ platform, accountId });
}

export function unbind(db: Database, platform: Platform, accountId: string): void {
  for (const { id } of db.table(platformBindings).find({ where: { platform, accountId } })) {
    db.table(platformBindings).delete(id);
  }
}
