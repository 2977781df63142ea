import { inTime } from './patience';

/**
 * How long a screen is left alone after it was made, in milliseconds: its own data and pictures go first, and on a
 * slow phone it takes most of this to move in.
 */
const settling = 1000;

let queue: Promise<unknown> = Promise.resolve();

/**
 * Does work that nobody waits for, one piece after another, while the user is only looking. A failure is of no
 * consequence: what could not be had now is asked for again when it is needed.
 */
export function whenIdle(work: () => Promise<unknown>): void {
  const settled = new Promise((resolve) => setTimeout(resolve, settling));
  queue = Promise.all([queue, settled])
    .then(idle)
    .then(() => inTime(work()))
    .catch(() => {});
}

/** iOS can't tell when it is idle. */
const idle = () => new Promise((resolve) => (globalThis.requestIdleCallback ?? setTimeout)(resolve));
