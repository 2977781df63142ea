import { topic } from './event-bus';

/** There is no valid login, so the user has to sign in. */
export const loginFailed = topic('login:failed');
/**
 * The user has tapped 重新加载 or 点击重试. Without a login, the login page then opens again, even if the user has closed
 * it.
 */
export const loadRetried = topic('load:retried');
/** The login is valid, but the user may no longer act in the current company. */
export const companyLost = topic('company:lost');
export const loginSucceeded = topic('login:successed');
/**
 * A user has signed in or has changed company, and the app must load their data. Published when the new login is ready.
 */
export const userChanged = topic('user:changed');
/**
 * A login has begun or ended, or the user has changed company. Services must now delete tokens and other data of the
 * former login. They must not send requests yet, because the new login may not be ready.
 */
export const identityChanged = topic('identity:changed');
/** Another browser tab has lost the login, or has signed the same user in again. */
export const loginShared = topic('login:shared');

/**
 * Whether a server refuses a request because the user may no longer act in the company. Don't show this error:
 * `CommonDataService` tells the user and switches to another company.
 */
export function saysCompanyLost(refusal: unknown): boolean {
  const { code, error } = (refusal ?? {}) as { code?: unknown; error?: { code?: unknown } | null };
  return [code, error?.code].some((each) => Number(each) === -58);
}
