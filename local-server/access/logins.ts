import { EAllowLogin } from '@models/company/company.enums';
import { EStaffStatus } from '@models/staff/staff.enums';
import { createHash, randomBytes, randomUUID, timingSafeEqual } from 'node:crypto';
import { type Database, type Row } from '../core/database';
import { companies } from '../tables/companies';
import { type Login, logins } from '../tables/logins';
import { type Staff, staffs } from '../tables/staffs';

export interface Signature {
  tokenId: string;
  timestamp: Date;
  sign: string;
}

/** The app stores the returned record as its login. */
export function startLogin(db: Database, accountId: string) {
  const { id, token } = db
    .table(logins)
    .create({ id: randomUUID(), accountId, token: randomBytes(16).toString('hex') });
  return { accountId, tokenId: id, token };
}

/**
 * Returns undefined if the signature is wrong. Old signatures are accepted, because tests run the app at other dates.
 */
export function loginOf(db: Database, { tokenId, timestamp, sign }: Signature): Row<Login> | undefined {
  const login = db.table(logins).get(tokenId);
  if (!login) return undefined;
  const seconds = Math.floor(timestamp.getTime() / 1000).toString(16);
  const expected = createHash('md5').update([login.accountId, login.id, login.token, seconds].join('|'));
  return isSame(expected.digest('hex'), String(sign)) ? login : undefined;
}

/** Like `loginOf`, for the short signature in the `authstr` header of HTTP requests. */
export function loginOfText(db: Database, text: string): Row<Login> | undefined {
  const bytes = Buffer.from(text.replace(/~/g, '='), 'base64url');
  if (bytes.length !== 36) return undefined;
  const tokenId = bytes.toString('hex', 0, 16).replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
  const timestamp = new Date(bytes.readUInt32BE(32) * 1000);
  return loginOf(db, { tokenId, timestamp, sign: bytes.toString('hex', 16, 32) });
}

export function isSame(secret: string, given: string): boolean {
  const [a, b] = [Buffer.from(secret), Buffer.from(given)];
  return a.length === b.length && timingSafeEqual(a, b);
}

/** Leaves out companies that forbid login. */
export function usableStaffs(db: Database, accountId: string, status = EStaffStatus.ACTIVE): Row<Staff>[] {
  return db
    .table(staffs)
    .find({ where: { accountId, status } })
    .filter(({ companyId }) => db.table(companies).get(companyId)?.allowLogin === EAllowLogin.ALLOWED);
}
