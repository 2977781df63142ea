/** Whether the device is set to reduce motion. */
export function wantsLessMotion(): boolean {
  return matchMedia('(prefers-reduced-motion: reduce)').matches;
}

/** Milliseconds for a page that moves by itself. It looks at rest halfway, but takes taps only at the end. */
export const pageTime = 400;

/**
 * Milliseconds for the scroll methods of Ionic. 0 if the user wants less motion, because Ionic ignores this
 * setting. While Ionic scrolls, it undoes all other scrolling.
 */
export function scrollTime(): number {
  return wantsLessMotion() ? 0 : 300;
}
