/** The limits for a double tap: milliseconds and pixels between the two taps. */
const doubleTapTime = 350;
const doubleTapDistance = 24;

const controls = 'a, button, label, ion-button, ion-item, ion-tab-button, [role]';

/**
 * Ignores the second half of a double tap if another control has appeared under the finger since the first half.
 *
 * Users often tap again when a page or sheet seems not to react. So a button that confirms something also ignores
 * slower taps at the same spot during its first second on screen.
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
      // Don't remember this tap: the button under the finger couldn't receive taps yet. Otherwise, the next tap on the
      // button would be ignored as a double tap.
      return;
    }
    last = { event, control: isStray ? last!.control : control };
  };
  addEventListener('click', onClick, { capture: true });
}

/**
 * Whether the tapped button can't receive taps yet, because a page or an action sheet is still moving. The browser then
 * reports a tap on an element around the button.
 */
function isTooEarly(target: Element): boolean {
  if (target.matches('ion-router-outlet, ion-action-sheet')) return true;
  return target.matches('.cf-actions') && !!document.querySelector('ion-app > [style*="pointer-events: none"]');
}

function isSecondHalf(event: MouseEvent, first: MouseEvent, control: Element): boolean {
  // Clicks from a key or from code have `detail` 0. With a mouse, the browser counts double clicks in `detail`.
  if (!event.detail || ((event as PointerEvent).pointerType === 'mouse' && event.detail === 1)) return false;
  const time = event.timeStamp - first.timeStamp;
  const distance = Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY);
  // When the user taps a label, the browser clicks its field at once, which isn't a double tap.
  return time > 20 && distance < doubleTapDistance && (time < doubleTapTime || isNew(control));
}

/** A button that confirms something has the animation `cf-new` during its first second on screen. */
function isNew(control: Element): boolean {
  return control.getAnimations().some((each) => (each as CSSAnimation).animationName === 'cf-new');
}
