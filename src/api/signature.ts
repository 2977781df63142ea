import { type AuthData, currentStaffId, storedLogin } from '@shared/login-keys';
import { digest } from './digest';

/** What `getAuthData` finds, complete or not. */
export function getAuthData(): Partial<AuthData> | null {
  return storedLogin.get() ?? null;
}

export function isComplete(login: Partial<AuthData> | null): login is AuthData {
  return !!(login?.accountId && login.tokenId && login.token);
}

/**
 * Whether somebody is signed in who may use the app. That takes a staff record, which a login has only towards its end.
 * The login that a first password gives is good for replacing that, and for nothing else.
 */
export function isSignedIn(): boolean {
  const login = getAuthData();
  return isComplete(login) && !login.is_need_change_pwd && !!currentStaffId.get();
}

/** The digest of the values, joined with "|": numbers in hexadecimal, dates as their seconds in hexadecimal. */
export function signToken(...values: unknown[]): string {
  return digest(values.map(signedText).join('|'));
}

function signedText(value: unknown): string {
  if (typeof value === 'string') return value;
  if (typeof value === 'number') return value.toString(16);
  if (value instanceof Date) return hexSeconds(value);
  if (value === undefined || typeof value === 'boolean') return String(value ?? '');
  throw new TypeError(`signToken not accept argument of type:${typeof value}`);
}

/** Proves the login for a moment: the signature of the stored login at that time. */
export function signLogin({ accountId, tokenId, token }: AuthData, timestamp: Date): string {
  return signToken(accountId, tokenId, token, timestamp);
}

/** Packs a signature into one short text that fits into a header. */
export function genAuthString({
  tokenId,
  sign,
  timestamp,
}: {
  tokenId: string;
  sign: string;
  timestamp: Date;
}): string {
  const digits = tokenId.replaceAll('-', '') + sign + hexSeconds(timestamp);
  const bytes = (digits.match(/../g) ?? []).map((pair) => parseInt(pair, 16));
  const other: Record<string, string> = { '+': '-', '/': '_', '=': '~' };
  return btoa(String.fromCharCode(...bytes)).replace(/[+/=]/g, (sign) => other[sign]);
}

/** Proves the stored login now; empty when there is none. */
export function getAuthDataStr(): string {
  const login = getAuthData();
  if (!isComplete(login)) return '';
  const timestamp = new Date();
  return genAuthString({ tokenId: login.tokenId, sign: signLogin(login, timestamp), timestamp });
}

function hexSeconds(time: Date): string {
  return Math.trunc(time.getTime() / 1000).toString(16);
}
