import { inTime } from '@shared/patience';
import { ERR } from '../errors';

/** Milliseconds that each step towards a call may take: the connection until it is signed, and the module. */
const stepLimit = 15_000;

/** A call that the end of its connection left without an answer, or that was never sent. */
export const cutOff = (wasSent: boolean) => Object.assign(ERR.SERVER_UNAVAILABLE(), { isUnanswered: wasSent });

/** An answer that takes longer than so many steps may fails, and with it a call that was not sent yet. */
export function soon<T>(answer: Promise<T>, steps = 1): Promise<T> {
  return inTime(answer, steps * stepLimit, () => cutOff(false));
}
