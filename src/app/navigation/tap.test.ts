/*
 * Runs `Tap` tasks against fake overlays and checks what the user would see, which taps are let
 * through and what `run` or `open` resolves with. The fakes write each message to `seen`, so one
 * array shows both the texts and their order. The first tests need only these fakes; the group `on
 * a page` adds a `PlacedPage` with three controls, and its tests mostly hold a task open with
 * `endless()` and move fake time across the 20-second limit. A task can be finished after its tap
 * has timed out, which shows what a late answer may still do.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { storedLogin } from '@shared/login-keys';
import { storedText } from '@shared/stored-key';
import {
  GivenUp,
  Work,
  failIfGivenUp,
  mayAct,
  newGivenUpCheck,
  noteAnswer,
  registerOpening,
  pauseTimeout,
  runToEnd,
} from '@shared/work';
import { LiveStack } from './live-stack';
import { Overlays, type ToastOptions } from './overlays';
import { PagePlace } from './page-stack';
import { PlacedPage, StackEvents } from './placed-page';
import { Tap, type TapOptions } from './tap';

let seen: string[];
/**
 * A function, so that the rejected promise exists only once a task asks for it. A promise rejected
 * in advance would count as unhandled until a test used it.
 */
const refuse = () => Promise.reject({ code: 403, msg: '没有权限' });
/**
 * The fields of `Tap` call `inject()`, which throws outside an injection context. The providers
 * must be configured before the first call.
 */
const newTap = (options?: TapOptions) => TestBed.runInInjectionContext(() => new Tap(options));

beforeEach(() => {
  seen = [];
  // `Tap` logs the errors it catches, so the failures that these tests provoke would otherwise
  // fill the output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const overlays = {
    toast: ({ message, cssClass }: ToastOptions) => seen.push(`${message} (${cssClass})`),
    // The comma expression logs the text and then returns the handle. `close` logs too, so a test
    // can tell whether the spinner went away before or after other events.
    loading: (text: string) => (seen.push(text), { close: async () => seen.push('closed') }),
  };
  TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: overlays }] });
});

it('is busy and ignores taps until the task has ended, then accepts the next tap', async () => {
  const tap = newTap({ overlay: '保存中' });
  let finish!: () => void;
  const first = tap.run(() => new Promise<void>((resolve) => (finish = resolve)));
  // The ignored tap returns before it covers the page or calls its task. That is why `seen` holds
  // the overlay text once and no 'second'.
  expect(await tap.run(() => seen.push('second'))).toBe(false);
  expect([tap.busy, seen]).toEqual([true, ['保存中']]);

  finish();
  // The array is evaluated from left to right, so `busy` is read after the first tap has cleaned
  // up. The other way round, it would still be true.
  expect([await first, tap.busy]).toEqual([true, false]);
  await tap.run(() => seen.push('third'));
  expect(seen).toEqual(['保存中', 'closed', '保存中', 'third', 'closed']);
});

// Each row holds the title, the options and the expected log. An own `toast` receives only the
// message, so its row has no CSS class in brackets.
it.each<[string, TapOptions, string[]]>([
  ["the server's text", {}, ['没有权限 (toastText)']],
  ['a fixed warning', { failure: '提交失败', warn: true }, ['提交失败 (waring toastText)']],
  [
    'a text that depends on the error',
    { failure: (error) => `错误${(error as { code: number }).code}` },
    ['错误403 (toastText)'],
  ],
  ["the server's text if the option returns none", { failure: () => undefined }, ['没有权限 (toastText)']],
  ['nothing if the user already knows about it', { isTold: () => true }, []],
  ["a package's own toast", { toast: (message) => seen.push(`own ${message}`) }, ['own 没有权限']],
])('reports a failure with %s', async (_, options, told) => {
  const tap = newTap(options);
  expect([await tap.run(refuse), tap.busy, seen]).toEqual([false, false, told]);
});

it('does not report that the company refuses a signed-in user, because another service does', async () => {
  const lost = { code: -58, msg: '该账号不允许登录' };
  // The same refusal comes once as a plain object and once as the body of an HTTP error. Both must
  // be recognized.
  const refusals = [lost, new HttpErrorResponse({ status: 403, error: lost })];
  storedLogin.set({ accountId: 'a1' });
  for (const refusal of refusals) expect(await newTap().run(() => Promise.reject(refusal))).toBe(false);
  expect(seen).toEqual([]);
  // The refusal is silent only while a login is stored. Without one, the same error appears as a
  // toast.
  storedLogin.remove();
  await newTap().run(() => Promise.reject(lost));
  expect(seen).toEqual(['该账号不允许登录 (toastText)']);
});

it('ends the loading service even if the task throws at once, and uses the options of this run', async () => {
  const tap = newTap({ overlay: { start: () => seen.push('start'), end: () => seen.push('end') }, failure: '失败' });
  // Throws synchronously instead of returning a rejected promise. `Tap` calls the task inside an
  // async function, so both kinds of failure take the same path: the toast comes first, then the
  // spinner ends.
  const fail = () => JSON.parse('{');
  await tap.run(fail, { failure: '删除失败' });
  expect(seen).toEqual(['start', '删除失败 (toastText)', 'end']);
});

describe('on a page', () => {
  // Assigned by the factory below when `PagePlace` is first injected, so a test gets its new page
  // with its first `newTap()`. Later taps of that test share this page.
  let page: PlacedPage;
  const taps: string[] = [];
  // One mock serves the whole group, so recorded calls can carry over from one test to the next.
  // Hence the `mockReset()` in several tests.
  const alert = vi.fn();
  // Clicks each control once and returns the names of those whose click got through. The result is
  // the shared array itself, so compare it before the next call empties it.
  const tapAll = () => {
    taps.length = 0;
    for (const control of page.element!.children) (control as HTMLElement).click();
    return taps;
  };
  /** A task that runs until the test calls `finish()`. */
  const endless = () => {
    let finish!: () => void;
    const work = new Promise<void>((resolve) => (finish = resolve));
    // Each call of `work()` returns the same promise. One `finish()` therefore releases all who
    // wait for it, and later calls don't wait at all.
    return { finish, work: () => work };
  };

  beforeEach(() => {
    const element = document.createElement('div');
    element.innerHTML = '<ion-back-button></ion-back-button><button></button><input type="checkbox" />';
    // A click bubbles from the control up to this listener unless it is stopped on the way, so
    // `taps` lists only clicks that weren't blocked.
    element.addEventListener('click', (event) => taps.push((event.target as Element).localName));
    const component = { location: { nativeElement: element }, destroy: () => {} } as never;
    const useFactory = () => {
      page = new PlacedPage(new LiveStack(), { name: 'AnyPage' } as never, undefined, inject(StackEvents));
      return Object.assign(page, { component });
    };
    // This adds to the outer configuration, and the later provider for `Overlays` wins. In this
    // group, `seen` therefore holds plain messages without a CSS class.
    TestBed.configureTestingModule({
      providers: [
        { provide: PagePlace, useFactory },
        { provide: Overlays, useValue: { toast: ({ message }: ToastOptions) => seen.push(message), alert } },
      ],
    });
  });

  it('blocks all controls while the task runs, except the back button', async () => {
    const { finish, work } = endless();
    const done = newTap().run(work);
    expect(tapAll()).toEqual(['ion-back-button']);
    // Stopping the click event alone isn't enough: the checkbox must not change its state either.
    expect(page.element!.querySelector('input')!.checked).toBe(false);
    finish();
    await done;
    const all = ['ion-back-button', 'button', 'input'];
    expect(tapAll()).toEqual(all);
    // `work()` has already resolved here, but the tap needs further microtasks to end. `tapAll()`
    // runs in the same synchronous step, so the tap is still busy.
    void newTap({ keepsPageUsable: true }).run(work);
    expect(tapAll()).toEqual(all);
  });

  it('marks the tapped control as busy until the task and all inner taps have ended', async () => {
    const control = document.createElement('button');
    const { finish, work } = endless();
    let isFirstDone = false;
    const done = page.begin(
      () =>
        newTap().run(async () => {
          await newTap().run(() => {});
          isFirstDone = true;
          await work();
        }),
      control,
    );
    // The inner tap raises the count of the control from 1 to 2 and lowers it to 1 again, so the
    // control must still look busy. At 0, after the outer tap, it no longer does.
    await vi.waitFor(() => expect(isFirstDone).toBe(true));
    expect(control.getAttribute('aria-busy')).toBe('true');
    finish();
    await done;
    expect(control.getAttribute('aria-busy')).toBe('false');
  });

  it('reports a timeout while the page stays usable, and accepts the next tap', async () => {
    vi.useFakeTimers();
    const sending = newTap({ keepsPageUsable: true });
    const done = sending.run(endless().work);
    await vi.advanceTimersByTimeAsync(19_999);
    expect([sending.busy, seen]).toEqual([true, []]);
    await vi.advanceTimersByTimeAsync(1);
    expect([await done, seen]).toEqual([false, ['连接超时，请重试']]);
    // The first task still hangs. The timeout has detached it from the `Tap`, so it doesn't block
    // this run.
    expect(await sending.run(() => {})).toBe(true);
    vi.useRealTimers();
  });

  it.each(['open', 'run'] as const)('times out (%s), and a late answer opens nothing', async (how) => {
    vi.useFakeTimers();
    const { finish, work } = endless();
    const later = vi.fn();
    const tap = newTap();
    const done = tap[how](async () => {
      await work();
      later(mayAct());
    });
    await vi.advanceTimersByTimeAsync(20_000);
    expect([await done, tap.busy, seen, tapAll().length]).toEqual([false, false, ['连接超时，请重试'], 3]);
    finish();
    // Advancing by 0 ms lets the pending promise callbacks run, so that the rest of the task has
    // been carried out before the check.
    await vi.advanceTimersByTimeAsync(0);
    expect(later).toHaveBeenCalledWith(false);
    vi.useRealTimers();
  });

  it.each<[string, TapOptions]>([
    ['with an outcome', { outcome: { at: '我的订单', open: () => {} } }],
    ['that leaves the page usable', { keepsPageUsable: true }],
    ['without options', {}],
  ])('sends no more changes after the user was told about a timeout: a tap %s', async (_, options) => {
    vi.useFakeTimers();
    const close = vi.fn();
    // `closed` stays pending, as if the user hadn't touched the alert yet.
    alert.mockReset().mockReturnValue({ closed: new Promise(() => {}), close });
    const { finish, work } = endless();
    const sent: string[] = [];
    // `failIfGivenUp()` throws in a task that was given up, so `sent` lists only what would really
    // have reached the server.
    const send = (what: string) => (failIfGivenUp(), sent.push(what));
    void newTap(options).run(async () => {
      send('order');
      await work();
      // Finishes an order that has already begun: inside `runToEnd`, the same check lets the
      // change pass even after the timeout.
      runToEnd(() => send('the end of the order'));
      // After the timeout, the same task runs two more `Tap`s. These must not send anything, either.
      await newTap().run(() => send('payment'));
      await newTap({ outcome: { at: '我的行程', open: () => {} } }).run(() => send('application'));
    });
    await vi.advanceTimersByTimeAsync(20_000);
    // Whether a toast or an alert reported the timeout depends on the options. The counts are kept
    // here and compared once the task has ended.
    const told = [seen.length, alert.mock.calls.length];
    finish();
    await vi.advanceTimersByTimeAsync(0);
    expect(sent).toEqual(['order', 'the end of the order']);
    // The alert stays open, and the user isn't told about the failure a second time.
    expect([seen.length, alert.mock.calls.length, close.mock.calls.length]).toEqual([...told, 0]);
    await newTap(options).run(() => send('order again'));
    expect(sent).toContain('order again');
    vi.useRealTimers();
  });

  it('counts an order as successful although an earlier tap in the same task has failed', async () => {
    alert.mockReset();
    const { finish, work } = endless();
    const ordered = page.begin(async () => {
      let rest!: Promise<void>;
      await newTap().run(() => {
        // `newGivenUpCheck()` is called while the failing tap is current, so the check belongs to
        // that tap although it runs later. It throws `GivenUp`, while the order, which runs
        // outside that tap, may go ahead.
        rest = work().then(newGivenUpCheck());
        return refuse();
      });
      finish();
      await expect(rest).rejects.toThrow(GivenUp);
      return newTap({ outcome: { at: '我的订单', open: () => {} } }).run(() => {});
    });
    expect([await ordered, alert.mock.calls.length]).toEqual([true, 0]);
  });

  it('restarts the timeout after each answer, pauses it for a question, and reports it once for nested taps', async () => {
    vi.useFakeTimers();
    const [question, answer] = [endless(), endless()];
    const within = () =>
      newTap().run(async () => {
        pauseTimeout(question.work());
        await question.work();
        await answer.work();
        noteAnswer();
        await endless().work();
      });
    const done = newTap().run(within);
    await vi.advanceTimersByTimeAsync(60_000);
    question.finish();
    await vi.advanceTimersByTimeAsync(19_000);
    answer.finish();
    // By now, 38 seconds have passed since the question was answered. Without `noteAnswer()` after
    // the first 19, the timeout would have struck. It comes one second later, 20 seconds after the
    // last answer.
    await vi.advanceTimersByTimeAsync(19_000);
    expect(seen).toEqual([]);
    await vi.advanceTimersByTimeAsync(1000);
    // The inner tap resolves with false instead of rejecting, so the task of the outer one ends
    // normally and yields true.
    expect([await done, seen]).toEqual([true, ['连接超时，请重试']]);
    vi.useRealTimers();
  });

  it.each(['open', 'run'] as const)(
    'the next tap (%s) cancels a tap that is still loading what it will open',
    async (next) => {
      const { finish, work } = endless();
      const opened: string[] = [];
      const openRow = (name: string, lookUp: () => unknown, how: 'open' | 'run' = 'open') =>
        newTap()[how](async () => {
          await lookUp();
          // The error shows that a cancelled tap also fails silently: `seen` must stay empty.
          if (mayAct()) opened.push(name);
          else throw new Error('too late');
        });
      const first = openRow('first', work);
      expect(tapAll()).toHaveLength(3);
      await openRow('second', () => {}, next);
      finish();
      expect([await first, opened, seen]).toEqual([false, ['second'], []]);
    },
  );

  it('if two rows share a Tap, opens the last one, and ignores a second tap on the same row', async () => {
    const rows = [0, 1].map(() => document.createElement('button'));
    const shared = newTap();
    const begun: number[] = [];
    const givenUp: number[] = [];
    const tapRow = (row: number) => {
      const { finish, work } = endless();
      const lookUp = () => {
        begun.push(row);
        mayAct();
        // When another row takes over, the callback records which row was given up and releases
        // its task.
        registerOpening(() => (givenUp.push(row), finish()), work());
        return work();
      };
      return { finish, done: page.begin(() => shared.open(lookUp), rows[row]) };
    };
    const first = tapRow(0);
    expect(await tapRow(0).done).toBe(false);
    const second = tapRow(1);
    expect([await first.done, givenUp, begun]).toEqual([false, [0], [0, 1]]);
    second.finish();
    expect(await second.done).toBe(true);
  });

  it('keeps the user on the page until the outcome is known, or for 20 seconds, and then opens the page that shows it', async () => {
    vi.useFakeTimers();
    alert.mockReturnValue({ closed: Promise.resolve({}), close() {} });
    const { finish, work } = endless();
    const open = vi.fn();
    const tap = newTap({ outcome: { at: '我的订单', open } });
    const later = vi.fn();
    const record = storedText('record', 'person');
    const done = tap.run(async () => {
      // Marks the order as sent. Without this, the timeout would end in a plain toast, with no
      // alert and no other page.
      failIfGivenUp();
      await work();
      later(mayAct());
      record.set('saved');
      throw new Error('提交失败');
    });
    // A tap with an outcome blocks the back button too, unlike an ordinary one.
    expect([tapAll(), page.blocksLeaving]).toEqual([[], true]);
    await vi.advanceTimersByTimeAsync(19_999);
    expect([tap.busy, alert.mock.calls.length]).toEqual([true, 0]);
    await vi.advanceTimersByTimeAsync(1);
    expect([await done, page.blocksLeaving, open.mock.calls.length]).toEqual([false, false, 1]);
    expect(alert.mock.lastCall![0].subTitle).toContain('我的订单');
    finish();
    await vi.advanceTimersByTimeAsync(0);
    expect(later).toHaveBeenCalledWith(false);
    expect([record.get(), seen]).toEqual(['saved', ['提交失败']]);
    vi.useRealTimers();
  });

  it.each([false, true])(
    'reports a late refusal, unless the user has ordered something else since (%s)',
    async (hasOrdered) => {
      vi.useFakeTimers();
      alert.mockReset().mockReturnValue({ closed: Promise.resolve({}), close() {} });
      const { finish, work } = endless();
      const newOrder = () => newTap({ outcome: { at: '我的订单', open: () => {} } });
      // All alerts and toasts check `isSilent` before they appear.
      let isSilent: boolean | undefined;
      const done = newOrder().run(async () => {
        failIfGivenUp();
        await work();
        // Work begun inside the late task shows whether that task may still speak to the user. A
        // newer order silences it, so that its refusal isn't mistaken for the answer to the new
        // one.
        page.begin(() => (isSilent = Work.current!.isSilent));
        throw new Error('余票不足');
      });
      await vi.advanceTimersByTimeAsync(20_000);
      expect(await done).toBe(false);
      if (hasOrdered) await newOrder().run(() => {});
      finish();
      await vi.advanceTimersByTimeAsync(0);
      expect([isSilent, seen]).toEqual([hasOrdered, hasOrdered ? [] : ['余票不足']]);
      vi.useRealTimers();
    },
  );

  // An order stays counted while it may have succeeded. A refusal, with or without an error, takes
  // it back, and so does a timeout before anything was sent.
  it.each<[string, number, () => unknown]>([
    ['was accepted', 1, () => failIfGivenUp()],
    ['has got no answer', 1, () => (failIfGivenUp(), Promise.reject(new HttpErrorResponse({ status: 0 })))],
    ['was refused', 0, () => (failIfGivenUp(), refuse())],
    ['was refused without an error', 0, () => (failIfGivenUp(), false)],
    ['was never sent', 0, () => new Promise(() => {})],
  ])('counts the orders that a page may have sent, after one that %s', async (_, count, order) => {
    vi.useFakeTimers();
    alert.mockReturnValue({ closed: Promise.resolve({}), close() {} });
    const done = newTap({ outcome: { at: '我的订单', open: () => {} } }).run(order);
    await vi.advanceTimersByTimeAsync(20_000);
    await done;
    expect(page.sent.size).toBe(count);
    vi.useRealTimers();
  });

  it('opens the page with the outcome if the next page cannot be opened', async () => {
    const open = vi.fn();
    const tap = newTap({ outcome: { at: '我的订单', open } });
    for (const comes of [true, false]) {
      // `void` drops the promise. If the task returned it, its false would be taken for a refusal
      // by the server.
      expect(await tap.run(() => void (Work.current!.lastOpening = Promise.resolve(comes)))).toBe(true);
      expect(open).toHaveBeenCalledTimes(comes ? 0 : 1);
    }
  });

  it.each([
    ['gets no answer', () => new Promise(() => {}), '连接超时，请重试'],
    ['finds no connection', () => Promise.reject(new HttpErrorResponse({ status: 0 })), '网络连接失败,请稍后重试'],
  ])('fails without opening another page if a request before the order %s', async (_, lookUp, told) => {
    vi.useFakeTimers();
    alert.mockReset();
    const open = vi.fn();
    const order = vi.fn();
    // `order` is chained to the lookup, so it isn't called in either row. With nothing sent, a
    // toast is enough.
    const done = newTap({ outcome: { at: '我的订单', open } }).run(() => lookUp().then(order));
    await vi.advanceTimersByTimeAsync(20_000);
    expect([await done, seen, alert.mock.calls, open.mock.calls, order.mock.calls]).toEqual([
      false,
      [told],
      [],
      [],
      [],
    ]);
    vi.useRealTimers();
  });

  it('treats a broken connection like a timeout, and starts no order after the user has left the page', async () => {
    alert.mockReturnValue({ closed: Promise.resolve({}), close() {} });
    const open = vi.fn();
    const newOrder = () => newTap({ outcome: { at: '我的订单', open } });
    const breakOff = () => Promise.reject(new HttpErrorResponse({ status: 0 }));
    expect(await newOrder().run(() => (failIfGivenUp(), breakOff()))).toBe(false);
    await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
    expect(seen).toEqual([]);

    const { finish, work } = endless();
    const order = vi.fn();
    const ordering = newOrder();
    const done = newTap().run(async () => {
      await work();
      await ordering.run(order);
    });
    // The outer task goes on after its page has closed, but a tap with an outcome refuses to start
    // there.
    page.markClosed();
    finish();
    await done;
    expect(order).not.toHaveBeenCalled();
  });

  it('pauses the timeout while the user is in another app, and accepts a late answer while the alert is open', async () => {
    vi.useFakeTimers();
    const close = vi.fn();
    alert.mockReset().mockReturnValue({ closed: new Promise(() => {}), close });
    const turnTo = (hidden: boolean) => {
      // The getter must change before the event, because listeners read `document.hidden` when
      // they are called.
      vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden);
      document.dispatchEvent(new Event('visibilitychange'));
    };
    const { finish, work } = endless();
    const open = vi.fn();
    const done = newTap({ outcome: { at: '我的订单', open } }).run(() => (failIfGivenUp(), work()));
    turnTo(true);
    await vi.advanceTimersByTimeAsync(60_000);
    turnTo(false);
    // The minute in the other app used up nothing: the full 20 seconds start on return, so the
    // alert is still one millisecond away.
    await vi.advanceTimersByTimeAsync(19_999);
    expect(alert).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1);
    expect([alert.mock.calls.length, close.mock.calls.length]).toEqual([1, 0]);
    finish();
    // The answer wins against the open alert, so the alert closes once, the tap counts as
    // successful and the outcome page isn't opened.
    expect([await done, close.mock.calls.length, open.mock.calls.length]).toEqual([true, 1, 0]);
    vi.useRealTimers();
  });
});
