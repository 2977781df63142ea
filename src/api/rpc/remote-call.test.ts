import { ChangeDetectionStrategy, Component, provideZoneChangeDetection } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { GivenUp, Work } from '@shared/work';
import { ERR, ERROR_CODE_C } from '../errors';
import { APIClient } from './api-client';
import { type CallRecord, fixErrorType, onlyLook, operationsOf, wrapRemoteModule } from './remote-call';

type Reply = (error: unknown, result?: unknown, pending?: Promise<unknown>) => void;

/** Wraps a module of the server like the client does. */
function load<T extends Record<string, unknown>>(module: T) {
  // Only the listeners of this client are used. It never connects.
  const { listener } = new APIClient()['I'];
  return wrapRemoteModule(
    module as never as Record<string, (...args: unknown[]) => Promise<unknown>>,
    'staff',
    listener,
    'WsCall',
  );
}

describe('a remote call', () => {
  it('calls a callback or returns a promise', async () => {
    const staff = load({ add: (a: number, b: number, reply: Reply) => reply(null, a + b), __secret: 1, size: 2 });
    const answer = vi.fn();
    expect(staff['add'](1, 2, answer)).toBeUndefined();
    expect(answer).toHaveBeenCalledExactlyOnceWith(null, 3);
    await expect(staff['add'](3, 4)).resolves.toBe(7);
    expect(staff).toMatchObject({ __secret: 1, size: 2 });
  });

  it('refuses functions among its arguments before it sends anything', async () => {
    const remote = vi.fn();
    const staff = load({ find: remote });
    const message = 'API call with argument of type Function at 2 of 4';
    const answer = vi.fn();
    await expect(staff['find'](1, () => {}, 3)).rejects.toThrow(new TypeError(message));
    void staff['find'](1, () => {}, 3, answer);
    expect(answer).toHaveBeenCalledExactlyOnceWith(new TypeError(message), undefined);
    expect(remote).not.toHaveBeenCalled();
  });

  it('is not sent for a tap that has timed out, unless it only reads data', async () => {
    const remote = vi.fn((...args: unknown[]) => (args.at(-1) as Reply)(null, 'there'));
    const module = load({ getStaff: remote, updateStaff: remote, getMsgCheckCode: remote });
    onlyLook('staff', ['getStaff']);
    const tap = new Work(undefined);
    await expect(tap.run(() => module['updateStaff']({}))).resolves.toBe('there');
    tap.giveUp();
    await expect(tap.run(() => module['getStaff']({}))).resolves.toBe('there');
    for (const change of ['updateStaff', 'getMsgCheckCode']) {
      await expect(tap.run(() => module[change]({}))).rejects.toBeInstanceOf(GivenUp);
    }
    expect(remote).toHaveBeenCalledTimes(2);
  });

  it('returns an empty list instead of null, but null if there is no record', async () => {
    const nothing = (...args: unknown[]) => (args.at(-1) as Reply)(null, null);
    const module = load({ getSuppliers: nothing, getCompany: nothing });
    expect([await module['getSuppliers'](), await module['getCompany']()]).toEqual([[], null]);
  });

  it('waits for objects in the reply that are still loading', async () => {
    const module = load({ find: (work: Promise<unknown>, reply: Reply) => reply(null, 'page', work) });
    const staff = operationsOf('staff', async () => module);
    await expect(staff['find'](Promise.resolve())).resolves.toBe('page');
    await expect(staff['find'](Promise.reject(new Error('gone')))).rejects.toThrow('gone');
  });

  describe('on a bad network', () => {
    const broken = Object.assign(ERR.SERVER_UNAVAILABLE(), { isUnanswered: true });
    const after = (seconds: number) => new Promise((resolve) => setTimeout(resolve, 1000 * seconds));
    const silence = () => {};
    const breaks = (reply: Reply) => void after(8).then(() => reply(broken));
    const answers = (reply: Reply) => reply(null, 'there');
    const answersWithObjects = (reply: Reply) => reply(null, 'there', after(8));
    beforeEach(() => void vi.useFakeTimers());
    afterEach(() => void vi.useRealTimers());

    it.each([
      ['is sent again if no answer comes', 'getStaff', 0, [silence, answers], 'there'],
      ['is sent once after a long wait for the connection', 'getStaff', 8, [answers], 'there'],
      ['is sent once if its objects load slowly', 'getStaff', 0, [answersWithObjects], 'there'],
      [
        'is sent a third time if the connection ends with both tries',
        'getStaff',
        0,
        [breaks, breaks, answers],
        'there',
      ],
      ['is never repeated if it changes data', 'getMsgCheckCode', 0, [breaks], broken],
    ])('%s', async (_, operation, connecting, replies, outcome) => {
      onlyLook('staff', ['getStaff']);
      const remote = vi.fn((reply: Reply) => replies[remote.mock.calls.length - 1](reply));
      const module = load({ [operation]: remote });
      const connected = after(connecting);
      const heard = operationsOf('staff', () => connected.then(() => module))
        [operation]()
        .catch((error) => error);
      await vi.advanceTimersByTimeAsync(20_000);
      expect([await heard, remote.mock.calls.length]).toEqual([outcome, replies.length]);
    });
  });

  it.each([
    [{ code: -24, msg: '登录已失效' }, '登录已失效', -24],
    [{ code: 0, msg: 'x' }, '{"code":0,"msg":"x"}'],
    [{ code: 0, msg: 'x', message: 'y' }, 'y'],
    ['no such staff', 'no such staff'],
    [new TypeError('own'), 'own'],
  ])('makes an error of %o', (failure, message, code?: number) => {
    for (const debug of [false, true]) {
      const call = { __through: 'WsCall', __modname: 'auth', __funcname: 'login', __returns: [failure, null] };
      fixErrorType(debug, call as never as CallRecord);
      const [error] = call.__returns as [Error];
      expect(error).toBeInstanceOf(code ? ERROR_CODE_C : Error);
      expect(error).toMatchObject(code ? { code } : {});
      expect(error.message).toBe(debug && !(failure instanceof Error) ? `WsCall:auth.login: ${message}` : message);
    }
  });

  it('is a zone task, so that Angular updates the screen after the answer', async () => {
    let answer!: Reply;
    const staff = load({ getName: (reply: Reply) => (answer = reply) });
    const tasks: string[] = [];
    const watch = Zone.current.fork({
      name: 'watch',
      onScheduleTask: (parent, _zone, target, task) => {
        if (task.type === 'macroTask') tasks.push(task.source);
        return parent.scheduleTask(target, task);
      },
    });

    @Component({ template: '{{ name }}', changeDetection: ChangeDetectionStrategy.Default })
    class StaffComponent {
      name = 'loading';
      constructor() {
        void this.load();
      }
      async load() {
        this.name = (await staff['getName']()) as string;
      }
    }

    TestBed.configureTestingModule({ providers: [provideZoneChangeDetection()] });
    const fixture = watch.run<ComponentFixture<StaffComponent>>(() => TestBed.createComponent(StaffComponent));
    fixture.autoDetectChanges();
    expect(fixture.nativeElement.textContent).toBe('loading');
    expect(fixture.isStable()).toBe(false);
    expect(tasks).toEqual(['WsCall:staff.getName']);

    // The reply arrives from the socket, outside Angular's zone.
    Zone.root.run(() => answer(null, '李雷'));
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toBe('李雷');
  });
});
