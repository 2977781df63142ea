/**
 * Spares the zones from wrapping every `on…` property of the browser's objects, on which a slow phone spends a
 * twentieth of the time to the first screen. What is set on one runs outside the app, so we use `addEventListener`.
 */
export function keepEventProperties(): void {
  Reflect.set(window, '__Zone_disable_on_property', true);
}
