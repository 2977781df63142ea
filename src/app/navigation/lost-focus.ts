import { isShown } from '@shared/is-shown';
import { controlsOf, focus, resumeFocus, takeFocus } from './page-focus';

/** The focused control. `index` is its position among the page's controls. */
let held: { control: Element; page: HTMLElement; index: number } | undefined;
let isKept = false;

/**
 * When the focused control disappears, moves the focus to the control that takes its position, such as the next row of
 * a list. Otherwise, the Tab key would start at the top of the page.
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
    // The code that has removed the control may focus another one itself, so wait until it has finished.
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
