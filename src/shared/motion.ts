/** Whether the device is set to reduce motion. */
export function wantsLessMotion(): boolean {
  return matchMedia('(prefers-reduced-motion: reduce)').matches;
}

/** Milliseconds for the animation between two pages. The pages ignore taps until the animation ends. */
export const pageTime = 400;

/**
 * Milliseconds to pass to Ionic's scroll methods. 0 if the device is set to reduce motion, because Ionic ignores this
 * setting. While Ionic scrolls, other code can't scroll the same content.
 */
export function scrollTime(): number {
  return wantsLessMotion() ? 0 : 300;
}
