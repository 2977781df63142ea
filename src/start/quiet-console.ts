/** False in the production build. In other builds, it is still undefined when this file runs. */
declare const ngDevMode: unknown;

/** In the production build, the console shows only warnings and errors. */
export function quietConsole(): void {
  if (typeof ngDevMode === 'undefined' || ngDevMode) return;
  const { console } = window;
  if (typeof console?.info === 'function') console.info = () => {};
  if (typeof console?.log === 'function') console.log = () => {};
}
