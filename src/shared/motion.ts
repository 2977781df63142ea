/** Whether the user has asked the device for less motion. */
export function wantsLessMotion(): boolean {
  return matchMedia('(prefers-reduced-motion: reduce)').matches;
}

/** Milliseconds for a page that moves by itself. It looks at rest halfway, but takes taps only at the end. */
export const pageTime = 400;

/**
 * Milliseconds for a scroll that the app makes by itself. The screen kit glides whatever the user has asked for, and
 * undoes every other scroll until it has arrived.
 */
export function scrollTime(): number {
  return wantsLessMotion() ? 0 : 300;
}
