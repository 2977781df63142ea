/**
 * Keeps zone.js from wrapping every `on…` property of the browser's objects. On a slow phone, that would take a
 * twentieth of the time until the first screen. A handler set by such a property runs outside the app's zone, so use
 * `addEventListener`.
 */
export function keepEventProperties(): void {
  Reflect.set(window, '__Zone_disable_on_property', true);
}
