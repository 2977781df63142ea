const controls = 'a[href], button, input, textarea, [tabindex="0"]';
const textFields = 'input:not([type=checkbox], [type=radio]), textarea';

/** For each covered page, a function that finds the control that had the focus. */
const left = new WeakMap<HTMLElement, () => HTMLElement | undefined>();
/** The control that should get the focus once its list has loaded. */
let awaited: { find: () => HTMLElement | undefined; from: Element | null; until: number } | undefined;
/** Whether the user moves the focus with the Tab key, which phone keyboards don't have. */
export let usesKeys = false;
/** The element that the user tapped last. Some browsers don't focus a tapped element. */
let tapped: HTMLElement | undefined;

addEventListener('keydown', ({ key }) => (usesKeys ||= key === 'Tab'), true);
addEventListener('pointerdown', () => (usesKeys = false), true);
addEventListener('click', ({ target }) => (tapped = target as HTMLElement), true);

/** The focused control, even inside a shadow root, as Ionic's elements have. */
export function activeControl(): HTMLElement | null {
  let active = document.activeElement;
  while (active?.shadowRoot?.activeElement) active = active.shadowRoot.activeElement;
  return active as HTMLElement | null;
}

/** Takes the focus from a covered page, and remembers the focused control for the user's return. */
export function leaveFocus(page: HTMLElement): void {
  const isInside = page.contains(document.activeElement);
  const active = activeControl();
  if (isInside) active?.blur();
  // Called once before and once after the page is hidden. The first call has remembered the control.
  if (left.has(page)) return;
  const control = isInside ? active : tapped?.closest<HTMLElement>('a, button, ion-button, [tabindex]');
  if (control && (isInside || page.contains(control))) {
    left.set(page, finderOf(control.shadowRoot?.querySelector<HTMLElement>('a, button') ?? control, page));
  }
}

/**
 * The returned function finds the control again when the user comes back, or the control that has taken its position in
 * a reloaded list.
 */
function finderOf(control: HTMLElement, page: HTMLElement): () => HTMLElement | undefined {
  const index = controlsOf(page).indexOf(control);
  const isLoading = () => page.querySelector('[role=status][aria-label="加载中"]');
  return () => (control.isConnected ? control : isLoading() ? undefined : controlsOf(page)[index]);
}

export const controlsOf = (page: HTMLElement) => [...page.querySelectorAll<HTMLElement>(controls)];

/**
 * Focuses the control that had the focus before the page was covered, else the heading. An alert above the page keeps
 * the focus.
 */
export function takeFocus(page: HTMLElement): void {
  const { activeElement } = document;
  const isFree = activeElement?.contains(page);
  // An overlay above the page has the focus, for example an alert that is fading out. The page gets the focus later.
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

/**
 * Called whenever elements are added or removed. Once a list has loaded, focuses the row that had the focus before the
 * user left the page, unless the user has moved the focus meanwhile.
 */
export function resumeFocus(): void {
  if (!awaited) return;
  const isOver = document.activeElement !== awaited.from || performance.now() > awaited.until;
  const control = isOver ? undefined : awaited.find();
  if (isOver || (control && focus(control))) awaited = undefined;
}

/**
 * Returns whether the element got the focus. Text fields get it only if the user moves the focus with the Tab key: on a
 * phone, they would open the keyboard.
 */
export function focus(element: HTMLElement): boolean {
  if (!usesKeys && element.matches(textFields)) return false;
  // Elements such as headings can't be focused. Make them focusable until they lose the focus.
  if (element.tabIndex < 0 && !element.hasAttribute('tabindex')) {
    element.tabIndex = -1;
    element.addEventListener('blur', () => element.removeAttribute('tabindex'), { once: true });
  }
  element.focus({ preventScroll: true });
  return element.matches(':focus');
}

/**
 * The element that names the page: a message about a result (`data-news`), else the title, the search field or the
 * title of a dialog. Undefined until it has a text. Ignores hidden pages inside this page.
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

/** The document's title follows the heading of this page. */
export function nameDocument(page: HTMLElement | undefined): void {
  named = page;
  showName();
}

function showName(): void {
  const heading = named && headingOf(named);
  const active = document.activeElement;
  // Until the page has a heading, the page element itself has the focus.
  if (heading && active?.matches('[data-page]') && active.contains(heading)) focus(heading);
  document.title = heading ? `${textOf(heading)} - 澄帆商旅` : '澄帆商旅';
  naming.disconnect();
  // Once the heading exists, watch only the heading: watching a page with a long list would be slow.
  const watched = heading ?? named;
  if (watched) naming.observe(watched, { subtree: true, childList: true, characterData: true });
}
