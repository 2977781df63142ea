import { withTimeout } from './timeouts';

/**
 * Milliseconds before a background task starts. A new page first needs this time for its own data and pictures, and on
 * a slow phone for its animation.
 */
const settling = 1000;

let queue: Promise<unknown> = Promise.resolve();

/**
 * Loads code in advance, one task after another. Ignores failures, because the code is loaded again when it is needed.
 */
export function whenIdle(work: () => Promise<unknown>): void {
  const settled = new Promise((resolve) => setTimeout(resolve, settling));
  queue = Promise.all([queue, settled])
    .then(idle)
    .then(() => withTimeout(work()))
    .catch(() => {});
}

/** iOS has no `requestIdleCallback`, so the task starts at once there. */
const idle = () => new Promise((resolve) => (globalThis.requestIdleCallback ?? setTimeout)(resolve));
