/** Whether the device is set to reduce motion. */
export function wantsLessMotion(): boolean {
  return matchMedia('(prefers-reduced-motion: reduce)').matches;
}

/** Milliseconds for a page that moves by itself. It looks at rest halfway, but takes taps only at the end. */
export const pageTime = 400;

/**
 * Milliseconds for the scroll methods of the screen kit. 0 if the user wants less motion, because the kit ignores this
 * setting. While the kit scrolls, it undoes all other scrolling.
 */
export function scrollTime(): number {
  return wantsLessMotion() ? 0 : 300;
}
