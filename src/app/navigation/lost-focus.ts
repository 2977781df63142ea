import { isShown } from '@shared/is-shown';
import { controlsOf, focus, resumeFocus, takeFocus } from './page-focus';

/** The control that has the focus, and its place among all controls of its page. */
let held: { control: Element; page: HTMLElement; index: number } | undefined;
let isKept = false;

/**
 * A control that goes while it has the focus leaves that to the one which comes in its place, as the next row does after
 * a removed one. The browser would begin again at the top.
 */
export function keepFocusInPlace(): void {
  if (isKept) return;
  isKept = true;
  addEventListener('pointerdown', () => (held = undefined), true);
  addEventListener('focusin', ({ target }) => {
    const control = target as Element;
    const page = control.closest<HTMLElement>('[data-page]');
    held = page ? { control, page, index: controlsOf(page).indexOf(control as HTMLElement) } : undefined;
  });
  new MutationObserver(() => {
    resumeFocus();
    // Whoever has taken the control away may know a better place.
    if (held && !held.control.isConnected) setTimeout(recover);
  }).observe(document.body, { subtree: true, childList: true });
}

function recover(): void {
  if (!held || held.control.isConnected) return;
  const { page, index } = held;
  held = undefined;
  if (document.activeElement !== document.body || !isShown(page)) return;
  const next = index < 0 ? undefined : controlsOf(page)[index];
  if (!next || !focus(next)) takeFocus(page);
}
