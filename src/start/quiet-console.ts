/** Leaves the console to warnings and errors. */
export function quietConsole(): void {
  const { console } = window;
  if (typeof console?.info === 'function') console.info = () => {};
  if (typeof console?.log === 'function') console.log = () => {};
}
