/** False in the production build. Elsewhere the framework sets it later. */
declare const ngDevMode: unknown;

/** Leaves the console to warnings and errors, but for whoever works on the app. */
export function quietConsole(): void {
  if (typeof ngDevMode === 'undefined' || ngDevMode) return;
  const { console } = window;
  if (typeof console?.info === 'function') console.info = () => {};
  if (typeof console?.log === 'function') console.log = () => {};
}
