import { Injector, inject } from '@angular/core';
import { C, ownFile } from '@api/config';
import { isSignedIn } from '@api/signature';
import { storedLogin } from '@shared/login-keys';
import { whenIdle } from '@shared/when-idle';
import { newHomeIndexPage, newPersonalPage, tabIndexPage } from '@pages/home/pages';
import { loginPage } from '@pages/login/pages';
import { splashPage } from '@pages/shell/pages';
import { recentlyTripPage } from '@pages/trip/list/pages';
import { Address, type AnyPageHandle, Navigation, Overlays, Renewal, type Resumption } from '../navigation';
import { deepLinks, resolveDeepLink } from '../services/deep-links';
import { LoginPrompt } from '../services/login-prompt';

const tabs = [newHomeIndexPage, recentlyTripPage, newPersonalPage];

/** True if the app starts for signed-in users, false for visitors who want to sign in, register or join a company. */
export const isNeedAuth = () => !location.href.includes('login/');

/** The splash screen. */
const picture = document.querySelector<HTMLElement>('.start');

/** Called if no page has opened. The splash screen then offers to reload the app. */
function bringPictureBack(): void {
  if (!picture) return;
  picture.querySelector('p')!.hidden = false;
  document.body.append(picture);
}

/** The pages that open first if the address names no page, from bottom to top. */
function firstPages(): readonly AnyPageHandle[] {
  if (!isNeedAuth()) return [splashPage];
  // Without a login, the login page opens at once, above the home page.
  return isSignedIn() ? [tabIndexPage] : [tabIndexPage, loginPage];
}

/** Loads the code of the first page while the app is waiting for the servers. */
export function fetchFirstPage(): void {
  const page = resolveDeepLink(location.hash.slice(1)).component ?? firstPages().at(-1)!;
  const parts = page === tabIndexPage ? [page, newHomeIndexPage] : [page];
  // Ignore failures: the code is loaded again when the page opens.
  for (const part of parts) part.load().catch(() => {});
  if (page === loginPage) setTimeout(fetchIcons, 1000);
  else void fetchIcons();
}

/**
 * Tries again after a failure, because nearly all pages need the icons. Adds the icons as text and not with a `<link>`:
 * while a `<link>` is loading, WebKit doesn't show a newly opened page.
 */
async function fetchIcons(): Promise<void> {
  const textContent = await ownFile('assets/icons.css');
  if (textContent) document.head.append(Object.assign(document.createElement('style'), { textContent }));
  else setTimeout(fetchIcons, 3000);
}

/** The first page's parameters after a reload. They select the tab on which the user was before. */
function tabsAfter({ tab, page, params }: Resumption, first: AnyPageHandle): unknown {
  if (first !== tabIndexPage) return undefined;
  const tabIndex = tabs.findIndex(({ name }) => name === tab);
  return page === first.name ? params : { tabIndex: Math.max(0, tabIndex) };
}

/** Call this in the constructor of the component around all pages. */
export async function openFirstPage(): Promise<void> {
  const address = inject(Address);
  const prompt = inject(LoginPrompt);
  const navigation = inject(Navigation);
  const { rootStack } = navigation;
  const link = location.hash.slice(1);
  const overlays = inject(Overlays);
  const injector = inject(Injector);
  const { resumption } = inject(Renewal);
  // Load the developers' trial pages only if the address leads to them, because the first page has to wait for them.
  const isWorkshop = () => !!C.workshop && location.hash.startsWith('#/workshop');
  const workshop = isWorkshop() ? (await import('../../workshop/routes')).workshopRoutes : [];
  // The trial pages are only loaded at the start, so reload the app when the address leads to them.
  if (!isWorkshop()) {
    addEventListener('popstate', (event) => {
      if (!isWorkshop()) return;
      event.stopImmediatePropagation();
      location.reload();
    });
  }
  const otherwise = firstPages().map((page) => ({ page, params: resumption && tabsAfter(resumption, page) }));
  // Check this before the first page opens: the login page may sign in the user of a messaging client by itself.
  const wasSignedIn = isSignedIn();
  // `bringPictureBack()` may show the splash screen again, so remove the splash screen whenever a page opens.
  navigation.onWillEnter(() => picture?.remove());
  const wait = setTimeout(bringPictureBack, 30_000);
  await address.start([...deepLinks, ...workshop], otherwise, (path) => {
    if (!isSignedIn()) prompt.link = path;
  });
  clearTimeout(wait);
  if (!rootStack.top) bringPictureBack();
  const linked = resolveDeepLink(link).component;
  const isInside = wasSignedIn && isSignedIn();
  if (linked && linked !== rootStack.top?.handle && !isInside) prompt.link = link;
  const isNewcomer = !wasSignedIn && !storedLogin.get();
  if (resumption?.page && (isInside || isNewcomer))
    void import('./resume').then(({ resume }) => resume(resumption, injector));
  whenIdle(() => overlays.preload());
  const helpKeys = async () => {
    (await import('@app/navigation/lost-focus')).keepFocusInPlace();
    (await import('@ui/choice/radio-keys')).followRadioKeys();
  };
  whenIdle(helpKeys);
  // If the user taps or presses a key before the browser is idle, load the help for keyboard users at once.
  for (const act of ['pointerdown', 'keydown']) addEventListener(act, () => helpKeys().catch(() => {}), { once: true });
}
