import { type AuthData, currentStaffId, storedLogin } from '@shared/login-keys';
import { digest } from './digest';

/** The stored login, which may be incomplete. */
export function getAuthData(): Partial<AuthData> | null {
  return storedLogin.get() ?? null;
}

export function isComplete(login: Partial<AuthData> | null): login is AuthData {
  return !!(login?.accountId && login.tokenId && login.token);
}

/**
 * Whether a user is signed in and has replaced the initial password. Without a staff id, the login is still running or
 * was interrupted.
 */
export function isSignedIn(): boolean {
  const login = getAuthData();
  return isComplete(login) && !login.is_need_change_pwd && !!currentStaffId.get();
}

/** The hash of the values, joined with "|". Numbers and dates are hexadecimal, dates in seconds. */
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

/** Proves to the server that this phone has the login. `timestamp` is the time of signing. */
export function signLogin({ accountId, tokenId, token }: AuthData, timestamp: Date): string {
  return signToken(accountId, tokenId, token, timestamp);
}

/** Packs a signed login into a short text for an HTTP header. */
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

/** The stored login, signed for the current time, for an HTTP header. Empty if the login is incomplete. */
export function getAuthDataStr(): string {
  const login = getAuthData();
  if (!isComplete(login)) return '';
  const timestamp = new Date();
  return genAuthString({ tokenId: login.tokenId, sign: signLogin(login, timestamp), timestamp });
}

function hexSeconds(time: Date): string {
  return Math.trunc(time.getTime() / 1000).toString(16);
}
