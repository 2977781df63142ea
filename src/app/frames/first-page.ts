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

/** Whether the frame is that for signed-in users, and not that for visitors who come to log in, register or join. */
export const isNeedAuth = () => !location.href.includes('login/');

/** What is seen until the app has started. */
const picture = document.querySelector<HTMLElement>('.start');

/** Without a page there is no way on: the opening picture comes back, with its offer to load the app anew. */
function bringPictureBack(): void {
  if (!picture) return;
  picture.querySelector('p')!.hidden = false;
  document.body.append(picture);
}

/** The pages that the app starts with, from below, when its address names none. */
function firstPages(): readonly AnyPageHandle[] {
  if (!isNeedAuth()) return [splashPage];
  // Who has no login gets to the login page at once, with the first page below it.
  return isSignedIn() ? [tabIndexPage] : [tabIndexPage, loginPage];
}

/** Has the files of the first page come while the servers are being looked for. */
export function fetchFirstPage(): void {
  const page = resolveDeepLink(location.hash.slice(1)).component ?? firstPages().at(-1)!;
  const parts = page === tabIndexPage ? [page, newHomeIndexPage] : [page];
  // What can't be had now is asked for again when the page opens.
  for (const part of parts) part.load().catch(() => {});
  if (page === loginPage) setTimeout(fetchIcons, 1000);
  else void fetchIcons();
}

/**
 * The login page alone shows no icons. A call that fails is made again, or every page would go without. They come as a
 * text: WebKit shows no page whose styles were added while a stylesheet is under way.
 */
async function fetchIcons(): Promise<void> {
  const textContent = await ownFile('assets/icons.css');
  if (textContent) document.head.append(Object.assign(document.createElement('style'), { textContent }));
  else setTimeout(fetchIcons, 3000);
}

/** The tab on which the user was before the app was loaded anew. */
function tabsAfter({ tab, page, params }: Resumption, first: AnyPageHandle): unknown {
  if (first !== tabIndexPage) return undefined;
  const tabIndex = tabs.findIndex(({ name }) => name === tab);
  return page === first.name ? params : { tabIndex: Math.max(0, tabIndex) };
}

/** Opens the first page. For constructors of frames. */
export async function openFirstPage(): Promise<void> {
  const address = inject(Address);
  const prompt = inject(LoginPrompt);
  const navigation = inject(Navigation);
  const { rootStack } = navigation;
  const link = location.hash.slice(1);
  const overlays = inject(Overlays);
  const injector = inject(Injector);
  const { resumption } = inject(Renewal);
  // Waiting without need would let a link that woke the app come before the first page, and be lost below it.
  const isWorkshop = () => !!C.workshop && location.hash.startsWith('#/workshop');
  const workshop = isWorkshop() ? (await import('../../workshop/routes')).workshopRoutes : [];
  // A running app doesn't know these pages, and would take their address back.
  if (!isWorkshop()) {
    addEventListener('popstate', (event) => {
      if (!isWorkshop()) return;
      event.stopImmediatePropagation();
      location.reload();
    });
  }
  const otherwise = firstPages().map((page) => ({ page, params: resumption && tabsAfter(resumption, page) }));
  // Whom a client has named is signed in by the time that the login page shows.
  const wasSignedIn = isSignedIn();
  // Whatever page comes after all takes its place.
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
  // Whoever is quick, or has a busy phone, needs them before that.
  for (const act of ['pointerdown', 'keydown']) addEventListener(act, () => helpKeys().catch(() => {}), { once: true });
}
