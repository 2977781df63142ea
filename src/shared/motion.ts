/** Whether the device is set to reduce motion. */
export function wantsLessMotion(): boolean {
  return matchMedia('(prefers-reduced-motion: reduce)').matches;
}

/**
 * Milliseconds for the transition to another page. Until it ends, the pages ignore taps, although they already seem to
 * stand still after half of this time.
 */
export const pageTime = 400;

/**
 * Milliseconds for the scroll methods of Ionic. 0 if the user wants less motion, because Ionic ignores this
 * setting. While Ionic scrolls, it undoes all other scrolling.
 */
export function scrollTime(): number {
  return wantsLessMotion() ? 0 : 300;
}
