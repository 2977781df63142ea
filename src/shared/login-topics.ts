import { topic } from './event-bus';

/** The servers know no login: the user has to sign in. */
export const loginFailed = topic('login:failed');
/** The servers know the person, but let them act in this company no more. */
export const companyLost = topic('company:lost');
export const loginSucceeded = topic('login:successed');
/** Somebody else uses the app now, or the same person in another company. */
export const userChanged = topic('user:changed');
/**
 * A login has begun or ended, or the user acts in another company from now on. Whoever holds a token, a user or
 * anything else of the former one drops it. Comes at once, also while the new login is still being set up: ask for
 * nothing on it.
 */
export const identityChanged = topic('identity:changed');
/** Another tab has lost the login, or signed the same person in again. */
export const loginShared = topic('login:shared');

/** Whether a server refuses something because the company is lost. Then the user hears so from whoever leads them on. */
export function saysCompanyLost(refusal: unknown): boolean {
  const { code, error } = (refusal ?? {}) as { code?: unknown; error?: { code?: unknown } | null };
  return [code, error?.code].some((each) => Number(each) === -58);
}
