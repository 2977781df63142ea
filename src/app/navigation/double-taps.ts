/** Two taps are a double tap if they are less than so many milliseconds and pixels apart. */
const doubleTapTime = 350;
const doubleTapDistance = 24;

const controls = 'a, button, label, ion-button, ion-item, ion-tab-button, [role]';

/**
 * Ignores the second tap of a double tap if a different control has appeared under the finger since the first tap.
 *
 * Users often tap again when a page seems not to open, or a sheet not to close. So a button that confirms something
 * also ignores slower taps at the same spot during its first second on screen.
 */
export function keepDoubleTapsTogether(): void {
  let last: { event: MouseEvent; control: Element } | undefined;
  const onClick = (event: MouseEvent) => {
    const target = event.target as Element;
    const control = target.closest(controls) ?? target;
    const isStray = !!last && last.control !== control && isSecondHalf(event, last.event, control);
    if (isStray) {
      event.preventDefault();
      event.stopImmediatePropagation();
    } else if (isTooEarly(target)) {
      // This tap has hit no button. Don't remember it: otherwise the next tap at the same spot wouldn't reach the
      // button.
      return;
    }
    last = { event, control: isStray ? last!.control : control };
  };
  addEventListener('click', onClick, { capture: true });
}

/**
 * Whether the user has tapped a button that can't receive taps yet, because a page or an action sheet is still moving.
 * The browser then reports a tap on an element around the button: the container of the pages, the sheet or the button
 * bar.
 */
function isTooEarly(target: Element): boolean {
  if (target.matches('ion-router-outlet, ion-action-sheet')) return true;
  return target.matches('.cf-actions') && !!document.querySelector('ion-app > [style*="pointer-events: none"]');
}

function isSecondHalf(event: MouseEvent, first: MouseEvent, control: Element): boolean {
  // Clicks from a key or from code have `detail` 0. For a mouse, the browser counts double clicks itself.
  if (!event.detail || ((event as PointerEvent).pointerType === 'mouse' && event.detail === 1)) return false;
  const time = event.timeStamp - first.timeStamp;
  const distance = Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY);
  // When the user taps a label, the browser clicks the label's field at once. This isn't a double tap.
  return time > 20 && distance < doubleTapDistance && (time < doubleTapTime || isNew(control));
}

/**
 * Whether this is a button that confirms something, during its first second on screen. The theme marks this second with
 * the animation `cf-new`.
 */
function isNew(control: Element): boolean {
  return control.getAnimations().some((each) => (each as CSSAnimation).animationName === 'cf-new');
}
