/*
 * Checks which stacks `AppNavigation` reports as in use, and in what order the back key closes
 * overlays. Overlays are bare entries passed to `add()`, whose returned function removes them
 * again. The tests share one `phone` object, so its keyboard flag outlasts a single test.
 */
import { TestBed } from '@angular/core/testing';
import { PhoneShell } from '@app/platform/phone-shell';
import { AppNavigation } from './app-navigation';
import { LiveStack } from './live-stack';
import { type OverlayKind } from './overlays';
import { page } from './page';
import { PlacedPage, StackEvents } from './placed-page';

const anyPage = page('AnyPage', () => new Promise(() => {}));
const phone = { keyboardOpen: false, closeKeyboard: () => (phone.keyboardOpen = false) };
let navigation: AppNavigation;

const newStack = () => TestBed.runInInjectionContext(() => new LiveStack());
/**
 * Replaces the `pages` array directly, so a page is in place at once, without a push.
 */
const standOn = (stack: LiveStack) => {
  const placed = new PlacedPage(stack, anyPage, undefined, TestBed.inject(StackEvents));
  stack.pages = [...stack.pages, placed];
  return placed;
};

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [{ provide: PhoneShell, useValue: phone }] });
  navigation = TestBed.inject(AppNavigation);
});

test('lists the stacks in use, from the root stack to the top modal', () => {
  const { rootStack } = navigation;
  expect([navigation.activeStack, navigation.linkStack]).toEqual([rootStack, rootStack]);

  const frame = standOn(rootStack);
  const tab = (frame.selected = newStack());
  const modal = newStack();
  const forget = navigation.add({ kind: 'modal', ref: {} as never, stack: modal });
  expect(navigation.activeStacks).toEqual([rootStack, tab, modal]);
  expect([navigation.activeStack, navigation.linkStack]).toEqual([modal, tab]);

  forget();
  // The new top page has no selected tab, so the tab's stack drops out although `frame` is still
  // in the root stack.
  standOn(rootStack);
  expect(navigation.activeStacks).toEqual([rootStack]);
});

test.each<[OverlayKind[], OverlayKind[]]>([
  [
    ['other', 'toast', 'modal'],
    ['modal', 'toast', 'other'],
  ],
  // Overlays above a modal close before the modal.
  [
    ['modal', 'other', 'toast'],
    ['toast', 'other', 'modal'],
  ],
])('the back key closes the keyboard, then the overlays %s in the order %s', (open, order) => {
  const closed: OverlayKind[] = [];
  for (const kind of open) {
    const close = async () => {
      closed.push(kind);
      // Must run before any `await`: the loop below never yields, so an overlay still listed would
      // be closed again endlessly.
      forget();
      return true;
    };
    const forget = navigation.add({ kind, ref: { close } as never, stack: kind === 'modal' ? newStack() : undefined });
  }
  phone.keyboardOpen = true;
  expect([navigation.goBack(), phone.keyboardOpen, closed]).toEqual([true, false, []]);
  // With modal, other, toast open, the modal is skipped while "other" lies above it, so the toast
  // goes first.
  while (navigation.goBack());
  expect(closed).toEqual(order);
});
