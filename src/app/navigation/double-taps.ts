/** The second tap of a double tap comes within this many milliseconds, and within this many pixels of the first tap. */
const haste = 350;
const jitter = 24;

const controls = 'a, button, label, ion-button, ion-item, ion-tab-button, [role]';

/**
 * Ignores the second tap of a double tap if the screen has changed in between, so that another control is under the
 * finger. For a button with consequences, such as 提交审批, this also applies to slower taps during its first second: many
 * users tap again if a page opens slowly.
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
      // This tap does nothing. Don't store it as `last`, or the next tap on the button would be ignored.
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
  // `detail` is 0 for clicks by the keyboard or by code. For a mouse, 1 means a single click.
  if (!event.detail || ((event as PointerEvent).pointerType === 'mouse' && event.detail === 1)) return false;
  const time = event.timeStamp - first.timeStamp;
  const distance = Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY);
  // The lower limit is for labels: after a tap on a label, the browser immediately sends a second click to its field.
  return time > 20 && distance < jitter && (time < haste || isNew(control));
}

/**
 * Whether this is a button with consequences that can be tapped for less than a second yet. During this second,
 * `states.scss` gives it an animation.
 */
function isNew(control: Element): boolean {
  return control.getAnimations().some((each) => (each as CSSAnimation).animationName === 'cf-new');
}
