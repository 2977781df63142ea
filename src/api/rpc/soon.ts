import { inTime } from '@shared/patience';
import { ERR } from '../errors';

/** Milliseconds that each step towards a call may take: the greeting, the login, the module. */
const stepLimit = 15_000;

/** A call that the end of its connection left without an answer, or that was never sent. */
export const cutOff = (wasSent: boolean) => Object.assign(ERR.SERVER_UNAVAILABLE(), { isUnanswered: wasSent });

/** Fails when the answer takes longer than so many steps may. A call that waits for it was not sent. */
export function soon<T>(answer: Promise<T>, steps = 1): Promise<T> {
  return inTime(answer, steps * stepLimit, () => cutOff(false));
}
