/*
 * Runs a `LiveStack` with real Angular components on a simple screen without transitions. Before
 * each test, a new stack opens page A. The tests open further pages of the same component, whose
 * hooks travel in the parameters, and then compare the results of the operations with the names
 * left in the stack. Page events collect in `happened`, errors in `errors` and messages in
 * `toast`. Where an operation must overlap with another, `later()` holds a hook's answer back
 * until the test gives it.
 */
import {
  Component,
  EnvironmentInjector,
  ErrorHandler,
  Injector,
  ViewContainerRef,
  inject,
  runInInjectionContext,
  viewChild,
} from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { Work, mayOpen, noteAnswer } from '@shared/work';
import { type Leaving, type PageHooks } from './hooks';
import { LiveStack } from './live-stack';
import { Overlays } from './overlays';
import { page, pageParams } from './page';
import { PagePlace, PageStack } from './page-stack';
import { type PlacedPage } from './placed-page';

interface Params extends PageHooks {
  name: string;
}

/** A page whose hooks the test passes as parameters. */
@Component({ template: '{{ looked() }}' })
class AnyPage implements PageHooks {
  /**
   * `anyPage` is declared further down and its loader returns this class. That works because the
   * field is set only when a page is created.
   */
  readonly params: Params = pageParams(anyPage);
  readonly stack = inject(PageStack);
  readonly place = inject(PagePlace);
  readonly overlays = inject(Overlays);
  readonly injector = inject(Injector);
  /**
   * Grows with each change detection of this page, because the template calls `looked()`.
   */
  looks = 0;

  looked(): string {
    this.looks++;
    return '';
  }
  pageCanEnter = () => this.params.pageCanEnter?.() ?? true;
  pageCanLeave = () => this.params.pageCanLeave?.() ?? true;
  pageWillEnter = () => happened.push(`${this.params.name} enters`);
  /**
   * Records the event before it calls the test's hook, so the record exists even if the hook
   * throws an error.
   */
  pageWillLeave = (how: Leaving) => {
    happened.push(`${this.params.name} is ${how}`);
    this.params.pageWillLeave?.(how);
  };
}

@Component({ template: '<ng-container #pages />' })
class Screen {
  readonly pages = viewChild.required('pages', { read: ViewContainerRef });
}

const anyPage = page<Params>('AnyPage', async () => AnyPage);
let happened: unknown[];
let stack: LiveStack;
let screen: ComponentFixture<Screen>;
let errors: unknown[];
const toast = vi.fn();

const names = () => stack.pages.map((one) => (one.params as Params).name).join(' ');
const open = (name: string, hooks: PageHooks = {}) => stack.push(anyPage, { name, ...hooks });
interface Later {
  answer(yes: boolean): void;
  ask(): Promise<boolean>;
}

/** An answer of `pageCanEnter` or `pageCanLeave` that the test gives later. */
function later(): Later {
  // The promise runs its callback at once, so `answer` is set before `later()` returns. Every call
  // of `ask` gets the same promise, and thus the same answer.
  let answer!: (yes: boolean) => void;
  const promise = new Promise<boolean>((resolve) => (answer = resolve));
  return { answer, ask: () => promise };
}

/**
 * Pass `holder` for a stack in a tab: it is the page around the tabs.
 */
function newStack(injector: Injector, holder?: PlacedPage): LiveStack {
  const stack = runInInjectionContext(injector, () => new LiveStack(holder));
  stack.attach({
    injector,
    environmentInjector: TestBed.inject(EnvironmentInjector),
    insert: (component) => void screen.componentInstance.pages().insert(component.hostView),
    // Resolves at once, so no test waits for a transition.
    show: async () => {},
  });
  return stack;
}

beforeEach(async () => {
  [happened, errors] = [[], []];
  const handleError = (error: unknown) => errors.push(error);
  // `modal` is `mayOpen` itself, so a call shows whether a modal could open at that moment.
  TestBed.configureTestingModule({
    providers: [
      { provide: ErrorHandler, useValue: { handleError } },
      { provide: Overlays, useValue: { toast, modal: mayOpen } },
    ],
  });
  screen = TestBed.createComponent(Screen);
  stack = newStack(TestBed.inject(Injector));
  await open('A');
  // Forgets that A has entered, so that tests see only their own events.
  happened = [];
});

test('operations run one after another, even if a page is slow', async () => {
  const slow = later();
  // All four start before B has its answer. Then C opens on B, `pop` closes C, and D opens on B.
  const results = Promise.all([open('B', { pageCanEnter: slow.ask }), open('C'), stack.pop(), open('D')]);
  slow.answer(true);
  expect(await results).toEqual([true, true, true, true]);
  expect(names()).toBe('A B D');
});

test('a line is visible while a page is being opened, until it opens, refuses or is cancelled', async () => {
  const isAwaited = () => !!document.querySelector('.page-awaited');
  expect(isAwaited()).toBe(false);
  for (const end of [(slow: Later) => slow.answer(true), (slow: Later) => slow.answer(false), () => stack.userBack()]) {
    const slow = later();
    const opened = open('B', { pageCanEnter: slow.ask });
    // Checked without waiting: the line must appear during the call of `push`.
    expect(isAwaited()).toBe(true);
    // Not awaited, because `userBack` returns a promise and `opened` settles in all three cases.
    void end(slow);
    await opened;
    expect(isAwaited()).toBe(false);
  }
});

test('a page that refuses or fails is never shown, and push() resolves with false', async () => {
  const unreachable = page<Params>('Unreachable', () => Promise.reject(new Error('offline')));
  const results = [
    await open('B', { pageCanEnter: async () => false }),
    await open('C', { pageCanEnter: () => Promise.reject(new Error('没有数据')) }),
    await stack.push(unreachable, { name: 'D' }),
  ];
  // A refusal is silent. Only the two failures reach the error handler and show a message: the
  // hook's own text, or a general one if the page can't be loaded.
  expect(results).toEqual([false, false, false]);
  expect([names(), happened]).toEqual(['A', []]);
  expect(errors.map(String)).toEqual(['Error: 没有数据', 'Error: offline']);
  expect(toast.mock.calls).toMatchObject([[{ message: '没有数据' }], [{ message: '页面加载失败，请重试' }]]);
});

test('going back always works, and skips pages that were never shown and refuse to open', async () => {
  await stack.setPages([
    { page: anyPage, params: { name: 'A' } },
    { page: anyPage, params: { name: 'B', pageCanEnter: () => false } },
    { page: anyPage, params: { name: 'C' } },
  ]);
  let asked = 0;
  // True at the first call, when `asked` is 0, and false on the return from E. D still appears,
  // because it has been shown before.
  await open('D', { pageCanEnter: () => !asked++ });
  await open('E');
  expect([await stack.pop(), names(), asked]).toEqual([true, 'A B C D', 2]);
  await stack.pop();
  // Going back from C, B has never been shown and refuses, so the stack goes on to A.
  expect([await stack.pop(), names()]).toEqual([true, 'A']);
});

test('a page can refuse to be left when the user goes back, but not when a new root replaces it', async () => {
  await open('B');
  await open('C', { pageCanLeave: () => false });
  // The calls run one after the other, and each must leave C in place for the next.
  expect([await stack.pop(), await stack.popToRoot(), await stack.remove(1, 2)]).toEqual([false, false, false]);
  expect(await stack.setRoot(anyPage, { name: 'D' })).toBe(true);
  expect(names()).toBe('D');
});

test('a page may navigate inside its hooks, and even wait for the result', async () => {
  // The hook waits for an operation that it starts while `pop` is still running. If that operation
  // first waited for `pop` to end, both would wait forever. `popToRoot` gives true, so the hook
  // answers false and `pop` is refused.
  const goHome = async () => !(await stack.popToRoot());
  await open('B');
  await open('C', { pageCanLeave: goHome });
  expect(await stack.pop()).toBe(false);
  await vi.waitFor(() => expect(names()).toBe('A'));

  await open('D', { pageWillLeave: () => void open('E') });
  expect(await stack.pop()).toBe(true);
  await vi.waitFor(() => expect(names()).toBe('A E'));

  // G is requested before F is open, yet it must end up above F.
  expect(await open('F', { pageCanEnter: () => open('G') })).toBe(true);
  await vi.waitFor(() => expect(names()).toBe('A E F G'));
});

test('every page that closes is told so once, even if it was covered', async () => {
  await open('B');
  await open('C');
  await open('D');
  happened = [];
  expect(await stack.remove(1, 2)).toBe(true);
  // The upper page is told first. D stays on top, so no page enters.
  expect(happened).toEqual(['C is popped', 'B is popped']);
  // D is already such a page. It stays open, as the next call shows by closing it.
  expect(await stack.popTo(anyPage)).toBe(false);
  expect(await stack.popTo(0)).toBe(true);
  expect(happened.slice(2)).toEqual(['D is popped', 'A enters']);
});

test('a page knows its position, even after pages below it have closed', async () => {
  await open('B');
  await open('C');
  const { place } = stack.top!.instance as AnyPage;
  // `place` is kept from here on, so the later checks prove that its values follow the stack.
  // After C has closed, its index is -1.
  expect([place.index, place.below?.params]).toEqual([2, { name: 'B' }]);
  await stack.remove(1);
  expect([place.index, place.below?.params]).toEqual([1, { name: 'A' }]);
  await stack.pop();
  expect([place.index, place.below]).toEqual([-1, undefined]);
});

describe('the stack and the overlays that a page injects', () => {
  /** A page that the user leaves during the test. */
  let left: AnyPage;
  beforeEach(async () => {
    await open('B');
    left = stack.top!.instance as AnyPage;
  });

  test('open and close nothing after the user has left the page, not even through other services', async () => {
    const answer = later();
    // The task belongs to B and outlives it. It uses the plain `stack`, not the one that B
    // injected, so the refusal must come from the task itself.
    const late = (left.place as PlacedPage).begin(async () => {
      await answer.ask();
      return [await open('C'), await stack.popToRoot(), await stack.setRoot(anyPage, { name: 'D' })];
    });
    await stack.userBack();
    await open('E');
    answer.answer(true);
    expect(await late).toEqual([false, false, false]);
    expect([await left.stack.push(anyPage, { name: 'F' }), await left.stack.pop(), names()]).toEqual([
      false,
      false,
      'A E',
    ]);
  });

  test('open no modal for a page in a tab after this page has closed, although the tab is still open', async () => {
    const withTabs = left.place as PlacedPage;
    // The tab's stack gets the injector of the page around it, so its pages inject services that
    // may already belong to that page.
    const tab = (withTabs.selected = newStack(left.injector, withTabs));
    for (const name of ['C', 'D']) await tab.push(anyPage, { name });
    const { overlays } = tab.top!.instance as AnyPage;
    const cover = () => overlays.modal(anyPage, { name: 'E' });
    expect(cover()).toBe(true);
    await tab.pop();
    expect(cover()).toBe(false);
  });

  test('close their own page, not one that was opened above it', async () => {
    await open('C');
    // The first call closes B although C lies above it. For the second, B is gone, so C must stay.
    expect([await left.stack.pop(), await left.stack.pop(), names()]).toEqual([true, false, 'A C']);
  });

  test('still open pages for a task that has closed its own page', async () => {
    // Unlike a task whose page the user has left, this one closed the page itself and may go on.
    const leave = async () => [await left.stack.pop(), await left.stack.push(anyPage, { name: 'C' })];
    expect(await (left.place as PlacedPage).begin(leave)).toEqual([true, true]);
    expect(names()).toBe('A C');
  });

  test('open only the last of two rows that the user taps one after the other', async () => {
    const [slow, quick] = [later(), later()];
    // Both rows start before either page is ready. The second tap replaces the first, so the later
    // answer for row 0 no longer opens anything.
    const rows = [slow, quick].map(({ ask }, index) =>
      (left.place as PlacedPage).begin(() => left.stack.push(anyPage, { name: `row ${index}`, pageCanEnter: ask })),
    );
    quick.answer(true);
    slow.answer(true);
    expect(await Promise.all(rows)).toEqual([false, true]);
    expect(names()).toBe('A B row 1');
  });

  test('cancel an earlier tap that is still loading, but not the tap that opens the page itself', async () => {
    const page = left.place as PlacedPage;
    const lookUp = later();
    const openLater = async (name: string) => {
      // The task names itself as the page's opening before it waits, so that a later tap can
      // cancel it. Its own `open` afterwards must not.
      page.opening = Work.current;
      await lookUp.ask();
      return page.work(() => open(name));
    };
    const first = page.begin(() => openLater('C'));
    expect(await page.begin(() => open('D'))).toBe(true);
    lookUp.answer(true);
    // `lookUp` is already answered here, so E doesn't wait. C lost to D, while E has no later tap
    // against it.
    expect([await first, await page.begin(() => openLater('E')), names()]).toEqual([false, true, 'A B D E']);
  });
});

test('the lower pages of setPages() are created when the user goes back to them', async () => {
  const [one, two] = [{ name: 'one' }, { name: 'two' }];
  await stack.setPages([
    { page: anyPage, params: one },
    { page: anyPage, params: two },
  ]);
  // Only the top page exists so far. The page below has just its parameters.
  expect(stack.pages[0].instance).toBeUndefined();
  await stack.pop();
  expect((stack.top!.instance as AnyPage).params).toBe(one);
});

test('the user can cancel a slow page by going back', async () => {
  await open('B');
  const endless = later();
  const opening = open('C', { pageCanEnter: endless.ask });
  expect(await stack.userBack()).toBe(true);
  expect(await opening).toBe(false);
  // The answer comes too late. `popToRoot` then gives the stack another operation to finish, after
  // which C must still be absent.
  endless.answer(true);
  await stack.popToRoot();
  expect(names()).toBe('A');
});

test('a page that never gets ready times out, and the next one opens', async () => {
  const hanging = { pageCanEnter: later().ask };
  // B isn't created yet, so its hanging hook matters only in the last case, when the user goes
  // back from C.
  const below = ['A', 'B', 'C'].map((name) => ({ page: anyPage, params: { name, ...(name === 'B' && hanging) } }));
  await stack.setPages(below);
  vi.useFakeTimers();
  const ended = new Work(undefined);
  // Each case gives the change, its result and the remaining pages. A failed opening or new root
  // keeps the old pages, whereas `pop` skips the hanging B and arrives at A.
  const cases: [() => Promise<boolean>, boolean, string][] = [
    [() => ended.run(() => open('D', hanging)), false, 'A B C'],
    [() => open('E', hanging), false, 'A B C'],
    [() => stack.setRoot(anyPage, { name: 'F', ...hanging }), false, 'A B C'],
    [() => stack.pop(), true, 'A'],
  ];
  for (const [change, happens, left] of cases) {
    // Each case must show exactly one message of its own.
    toast.mockClear();
    const done = change();
    await vi.advanceTimersByTimeAsync(20_000);
    expect([await done, names()]).toEqual([happens, left]);
    expect(toast.mock.calls).toMatchObject([[{ message: '连接超时，请重试' }]]);
  }

  const [first, last] = [later(), later()];
  // The page takes 30 seconds in all, longer than the 20 that end the cases above. It opens
  // because `noteAnswer` reports progress after 15 seconds.
  const slow = open('G', { pageCanEnter: () => first.ask().then(noteAnswer).then(last.ask) });
  for (const { answer } of [first, last]) {
    await vi.advanceTimersByTimeAsync(15_000);
    answer(true);
  }
  expect([await slow, names()]).toEqual([true, 'A G']);
  vi.useRealTimers();
});

test('a slow new root shows the line at the top, and the user can cancel it after a second', async () => {
  const isAwaited = () => !!document.querySelector('.page-awaited');
  // Stops the clock before the operation starts, so that exactly 1000 ms have passed when it is
  // set to 6000.
  const clock = vi.spyOn(Date, 'now').mockReturnValue(5000);
  await open('B');
  const hanging = stack.setRoot(anyPage, { name: 'C', pageCanEnter: later().ask });
  await vi.waitFor(() => expect(isAwaited()).toBe(true));
  // A new root under way doesn't count as opening, although the line is visible.
  expect(stack.isOpening).toBe(false);

  clock.mockReturnValue(6000);
  stack.cancelOpening();
  clock.mockRestore();
  expect([await hanging, isAwaited(), await open('D'), names()]).toEqual([false, false, true, 'A B D']);
});

test('a double tap opens one page, and a double press on back closes one page', async () => {
  await open('B');
  // The two calls for C pass different objects with equal contents. Both resolve with true, but
  // only one page opens.
  expect(await Promise.all([open('C'), open('C'), open('D')])).toEqual([true, true, true]);
  expect(names()).toBe('A B C D');
  expect(await Promise.all([stack.userBack(), stack.userBack()])).toEqual([true, false]);
  expect(names()).toBe('A B C');
});

test('a covered page runs no change detection until it is shown again', async () => {
  const covered = stack.top!.instance as AnyPage;
  const looksDuring = async (work: () => unknown) => {
    const before = covered.looks;
    await work();
    return covered.looks - before;
  };
  expect(await looksDuring(() => screen.detectChanges())).toBeGreaterThan(0);
  await open('B');
  // Checking the whole screen must not reach the covered page.
  expect(await looksDuring(() => screen.detectChanges())).toBe(0);
  // Here `pop` itself must refresh the page, since the screen isn't checked by the test.
  expect(await looksDuring(() => stack.pop())).toBeGreaterThan(0);
});

test('an error in a hook does not stop the navigation', async () => {
  await open('B', {
    pageWillLeave: () => {
      throw new Error('hook');
    },
  });
  expect(await stack.pop()).toBe(true);
  expect(errors.map(String)).toEqual(['Error: hook']);
});

test('running operations resolve with false when the whole stack is removed', async () => {
  const endless = later();
  const opening = open('B', { pageCanEnter: endless.ask });
  const next = open('C');
  // B's hook is never answered, so `detach` itself must settle the running and the waiting
  // operation. D comes afterwards and is refused too.
  stack.detach();
  expect([await opening, await next, await open('D')]).toEqual([false, false, false]);
});
