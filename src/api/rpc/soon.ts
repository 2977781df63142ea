import { inTime } from '@shared/patience';
import { ERR } from '../errors';

/** Milliseconds that a connection may take until it is signed, and that anybody waits for it or for a module. */
const patience = 15_000;

/** A call that the end of its connection left without an answer, or that was never sent. */
export const cutOff = (wasSent: boolean) => Object.assign(ERR.SERVER_UNAVAILABLE(), { isUnanswered: wasSent });

/** An answer that takes longer than so many times the patience fails, and with it a call that was not sent yet. */
export function soon<T>(answer: Promise<T>, times = 1): Promise<T> {
  return inTime(answer, times * patience, () => cutOff(false));
}
