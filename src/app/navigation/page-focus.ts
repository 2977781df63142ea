const controls = 'a[href], button, input, textarea, [tabindex="0"]';
const textFields = 'input:not([type=checkbox], [type=radio]), textarea';

/** Finds what had the focus on a page as it was covered. */
const left = new WeakMap<HTMLElement, () => HTMLElement | undefined>();
/** What could not be found yet. */
let awaited: { find: () => HTMLElement | undefined; from: Element | null; until: number } | undefined;
/** Whether the user goes from control to control by keys. A phone's keyboard types, and has no Tab key. */
export let usesKeys = false;
/** Not every browser gives the focus to what is tapped. */
let tapped: HTMLElement | undefined;

addEventListener('keydown', ({ key }) => (usesKeys ||= key === 'Tab'), true);
addEventListener('pointerdown', () => (usesKeys = false), true);
addEventListener('click', ({ target }) => (tapped = target as HTMLElement), true);

/** What has the focus, also inside one of the kit's elements, which can't take it themselves. */
export function activeControl(): HTMLElement | null {
  let active = document.activeElement;
  while (active?.shadowRoot?.activeElement) active = active.shadowRoot.activeElement;
  return active as HTMLElement | null;
}

/** Takes the focus off a page that makes room or that something comes to lie over, and keeps it in mind for the return. */
export function leaveFocus(page: HTMLElement): void {
  const isInside = page.contains(document.activeElement);
  const active = activeControl();
  if (isInside) active?.blur();
  // It is called again once the page is out of sight.
  if (left.has(page)) return;
  const control = isInside ? active : tapped?.closest<HTMLElement>('a, button, ion-button, [tabindex]');
  if (control && (isInside || page.contains(control))) {
    left.set(page, finderOf(control.shadowRoot?.querySelector<HTMLElement>('a, button') ?? control, page));
  }
}

/** Finds a control again, or what stands in its place once a list that has changed meanwhile is loaded. */
function finderOf(control: HTMLElement, page: HTMLElement): () => HTMLElement | undefined {
  const index = controlsOf(page).indexOf(control);
  const isLoading = () => page.querySelector('[role=status][aria-label="加载中"]');
  return () => (control.isConnected ? control : isLoading() ? undefined : controlsOf(page)[index]);
}

export const controlsOf = (page: HTMLElement) => [...page.querySelectorAll<HTMLElement>(controls)];

/**
 * Gives the focus to a page that has come on top: to the control that was left there, else to what says where the user
 * is. Whatever else has the focus keeps it, such as an alert above the page.
 */
export function takeFocus(page: HTMLElement): void {
  const { activeElement } = document;
  const isFree = activeElement?.contains(page);
  // What lies above the page, as an alert that is still fading out, leaves it the focus later.
  if (!isFree && !page.contains(activeElement)) return;
  const find = left.get(page);
  left.delete(page);
  if (!isFree) return;
  const control = find?.();
  if (control && focus(control)) return;
  const heading = headingOf(page);
  if (!heading || !focus(heading)) focus(page);
  awaited = find && usesKeys ? { find, from: document.activeElement, until: performance.now() + 5000 } : undefined;
}

/** Goes on to the row that was left once its list has loaded anew, unless the user has gone elsewhere meanwhile. */
export function resumeFocus(): void {
  if (!awaited) return;
  const isOver = document.activeElement !== awaited.from || performance.now() > awaited.until;
  const control = isOver ? undefined : awaited.find();
  if (isOver || (control && focus(control))) awaited = undefined;
}

/** Whether the element got the focus. Who uses a finger gets no field, as that would bring up the phone's keyboard. */
export function focus(element: HTMLElement): boolean {
  if (!usesKeys && element.matches(textFields)) return false;
  // What takes no keys has the focus only until it goes on.
  if (element.tabIndex < 0 && !element.hasAttribute('tabindex')) {
    element.tabIndex = -1;
    element.addEventListener('blur', () => element.removeAttribute('tabindex'), { once: true });
  }
  element.focus({ preventScroll: true });
  return element.matches(':focus');
}

/**
 * By what a page is known: the news that it brings (`data-news`), its title, the field of a search, or the title of a
 * dialog, once it has a text. Covered pages inside this one don't count.
 */
function headingOf(page: HTMLElement): HTMLElement | undefined {
  const isShown = (element: HTMLElement) => (element.closest('.ion-page-hidden') ?? page).contains(page);
  const find = (selector: string) => [...page.querySelectorAll<HTMLElement>(selector)].find(isShown);
  const heading = find('[data-news]') ?? find('h1, [aria-level="1"]') ?? find('search-box input') ?? find('h2');
  return heading && textOf(heading) ? heading : undefined;
}

const textOf = (element: HTMLElement) => element.textContent?.trim() || element.getAttribute('aria-label');

let named: HTMLElement | undefined;
const naming = new MutationObserver(showName);

/** Names the document after the page on top, also when its heading comes late or changes. */
export function nameDocument(page: HTMLElement | undefined): void {
  named = page;
  showName();
}

function showName(): void {
  const heading = named && headingOf(named);
  const active = document.activeElement;
  // Until it comes, the page has the focus itself.
  if (heading && active?.matches('[data-page]') && active.contains(heading)) focus(heading);
  document.title = heading ? `${textOf(heading)} - 澄帆商旅` : '澄帆商旅';
  naming.disconnect();
  // Once it is there, only the heading is watched, and not each line of a list.
  const watched = heading ?? named;
  if (watched) naming.observe(watched, { subtree: true, childList: true, characterData: true });
}
