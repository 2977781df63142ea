import { ERROR_CODE_C } from '@api/errors';
import { createHash, randomBytes } from 'node:crypto';
import { type Database, type Row } from '../core/database';
import { accessTokens } from '../tables/access-tokens';
import { type Login, logins } from '../tables/logins';
import { isSame } from './logins';

const hour = 60 * 60 * 1000;

export function newAccessToken(db: Database, tokenId: string, staffId: string, name: string) {
  const { id, tokenExpiredAt, refreshExpiredAt, refreshKey } = db.table(accessTokens).create({
    id: randomBytes(24).toString('base64url'),
    tokenId,
    staffId,
    name,
    tokenExpiredAt: new Date(Date.now() + 2 * hour),
    refreshExpiredAt: new Date(Date.now() + 7 * 24 * hour),
    refreshKey: randomBytes(8).toString('hex'),
  });
  return { token: id, tokenExpiredAt, refreshExpiredAt, refreshKey, name };
}

/** Finds the user who holds an access token. An expired token has no holder. */
export function holderOf(db: Database, token: string): { login?: Row<Login>; staffId?: string } {
  const known = db.table(accessTokens).get(token);
  if (!known || known.tokenExpiredAt.getTime() <= Date.now()) return {};
  return { login: db.table(logins).get(known.tokenId), staffId: known.staffId };
}

/** Only prolongs a token that is still valid. */
export function prolongAccessToken(db: Database, token: string, accountId: string): boolean {
  if (holderOf(db, token).login?.accountId !== accountId) return false;
  db.table(accessTokens).update(token, { tokenExpiredAt: new Date(Date.now() + 2 * hour) });
  return true;
}

/** `signature` is a digest of token, time and refresh key, followed by the time. */
export function refreshAccessToken(db: Database, token: string, signature: string) {
  const store = db.table(accessTokens);
  const known = store.get(token);
  const [digest, time] = [signature.slice(0, 32), signature.slice(32)];
  const expected = createHash('md5').update(`${token}${time}${known?.refreshKey}`).digest('hex').toUpperCase();
  if (!known || known.refreshExpiredAt.getTime() <= Date.now() || !isSame(expected, digest)) {
    throw new ERROR_CODE_C(401, '登录凭证已过期，请重新登录');
  }
  store.delete(token);
  return newAccessToken(db, known.tokenId, known.staffId, known.name);
}
