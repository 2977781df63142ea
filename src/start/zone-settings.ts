/**
 * Keeps zone.js from wrapping every `on…` property of the browser's objects, which would take 5% of the start time on a
 * slow phone. Handlers in such properties run outside Angular's zone, so use `addEventListener`.
 */
export function keepEventProperties(): void {
  Reflect.set(window, '__Zone_disable_on_property', true);
}
