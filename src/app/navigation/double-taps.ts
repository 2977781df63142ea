/** The second half of a double tap comes within so many milliseconds, and so many pixels from the first. */
const haste = 350;
const jitter = 24;

const controls = 'a, button, label, ion-button, ion-item, ion-tab-button, [role]';

/**
 * Keeps the second half of a double tap from what has come or moved under the finger meanwhile: it counts only on the
 * control that the first one has hit. A button on which people decide takes no slower one either in its first second:
 * many tap again where a page seems not to come, or a sheet not to go.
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
      // This tap does nothing, and is not remembered: the next one at its spot has to reach the button.
      return;
    }
    last = { event, control: isStray ? last!.control : control };
  };
  addEventListener('click', onClick, { capture: true });
}

/**
 * Whether a tap has missed its button, because the button can't be tapped yet. While a page moves or an action sheet
 * opens, the element around it gets the tap. While a sheet closes, the bar below it does.
 */
function isTooEarly(target: Element): boolean {
  if (target.matches('ion-router-outlet, ion-action-sheet')) return true;
  return target.matches('.cf-actions') && !!document.querySelector('ion-app > [style*="pointer-events: none"]');
}

function isSecondHalf(event: MouseEvent, first: MouseEvent, control: Element): boolean {
  // Keys and programs click without a count, and a mouse does the counting itself.
  if (!event.detail || ((event as PointerEvent).pointerType === 'mouse' && event.detail === 1)) return false;
  const time = event.timeStamp - first.timeStamp;
  const distance = Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY);
  // The browser itself clicks the field of a label that was tapped, at once.
  return time > 20 && distance < jitter && (time < haste || isNew(control));
}

/** Whether it is a button on which people decide, and in reach for less than a second: the theme counts that. */
function isNew(control: Element): boolean {
  return control.getAnimations().some((each) => (each as CSSAnimation).animationName === 'cf-new');
}
