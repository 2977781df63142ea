export function wantsLessMotion(): boolean {
  return matchMedia('(prefers-reduced-motion: reduce)').matches;
}

/** Milliseconds of the animation between two pages. Meanwhile, the pages ignore taps. */
export const pageTime = 400;

/** Milliseconds to pass to Ionic's scroll methods, because Ionic ignores the device's setting to reduce motion. */
export function scrollTime(): number {
  return wantsLessMotion() ? 0 : 300;
}
