/// <reference types="zone.js" />
import { isUnanswered } from '@shared/error-text';
import { LoginEnded, Work, changeUser } from '@shared/work';
import { ERR } from '../errors';
import { APIClient } from './api-client';
import { Endpoint } from './endpoint';
import { type RemoteModule, onlyLook } from './remote-call';
import { type Authenticate } from './server-root';
import { type TextStreamEvents } from './socket';

type Reply = (error: unknown, result?: unknown) => void;
type Listener = (...args: unknown[]) => void;

/** A connection, seen from the server. */
interface Connection {
  openedAt: number;
  isOpening: boolean;
  /** The modules that the app has requested. */
  asked: string[];
  listeners: Record<string, Listener>;
  drop(): void;
  /** Keeps the connection open, but passes no more data. */
  silence(): void;
  isOpen(): boolean;
}

/** Refuses all modules that are not in `modules`. */
class Server {
  modules: Record<string, object> = { auth: {}, staff: {}, notice: {} };
  connections: Connection[] = [];
  reachable = true;
  /** While this is true, new sockets open, but pass no data. */
  hangs = false;
  /** In seconds. */
  roundTrip = 0;
  /** Like some browsers, opens a socket only when the one before it is open or closed. */
  opensSingly = false;
  /** Whether requests for modules get no answer. A text names the only module without an answer. */
  busy: boolean | string = false;
  /** The answer to a request for a module that isn't in `modules`. */
  refusal: object = ERR.NEED_LOGIN();
  /** The error that answers every login. If null, the server accepts all logins. */
  loginTrouble: object | null = null;

  readonly open = (_path: string, app: TextStreamEvents) => {
    let isOpen = true;
    let isSilent = false;
    const soon = (act: () => void) => {
      const arrive = () => isOpen && !isSilent && act();
      if (this.roundTrip) setTimeout(arrive, 500 * this.roundTrip);
      else queueMicrotask(arrive);
    };
    const drop = () => {
      if (isOpen) setTimeout(() => app.onEnd());
      isOpen = false;
    };
    const silence = () => (isSilent = true);
    const connection: Connection = {
      openedAt: Date.now(),
      isOpening: true,
      asked: [],
      listeners: {},
      drop,
      silence,
      isOpen: () => isOpen,
    };

    const offered = {
      require: (name: string, reply: Reply) => {
        connection.asked.push(name);
        if (this.busy !== true && this.busy !== name)
          reply(this.modules[name] ? null : this.refusal, this.modules[name]);
      },
      authenticate: (_: object, reply: Reply) => reply(this.loginTrouble, offered),
      addEventListener: ({ event, listener }: { event: string; listener: Listener }) => {
        connection.listeners[event] = listener;
      },
    };
    const endpoint = new Endpoint({ send: (text) => soon(() => app.onData(text)) }, offered);
    const greet = () => {
      if (isSilent) return;
      connection.isOpening = false;
      endpoint.start();
    };
    const connect = () => {
      if (!isOpen) return;
      const isBusy = this.opensSingly && this.connections.some((each) => each.isOpening && each.isOpen());
      if (isBusy) return void setTimeout(connect, 10);
      this.connections.push(connection);
      isSilent = this.hangs;
      if (!this.reachable) drop();
      // The greeting arrives after two round trips: 1.5 here, and 0.5 in `soon()`.
      else if (this.roundTrip) setTimeout(greet, 1500 * this.roundTrip);
      else greet();
    };
    connect();
    return { write: (text: string) => soon(() => endpoint.receive(text)), end: drop };
  };

  /** HTTP requests are answered even while sockets hang. */
  info = async () => {
    if (!this.reachable || this.roundTrip > 1) throw new Error('No answer in time');
    await new Promise((resolve) => setTimeout(resolve, 1000 * this.roundTrip));
  };

  get current(): Connection {
    return this.connections[this.connections.length - 1];
  }
}

/** Makes a request for a user. Without this, a request counts as the app's own. */
const byTap = <T>(ask: () => T): T => new Work(undefined).run(ask);

const realImmediate = setImmediate;

/** Advances the clock, and runs all timers that are due. */
async function pass(seconds = 0.01): Promise<void> {
  let isOver = false;
  setTimeout(() => (isOver = true), 1000 * seconds);
  while (!isOver) {
    await new Promise<void>((resolve) => realImmediate(resolve));
    vi.advanceTimersToNextTimer();
  }
  await new Promise<void>((resolve) => realImmediate(resolve));
}

describe('APIClient', () => {
  let server: Server;
  let client: APIClient;
  const login = vi.fn<() => void>();

  /** The operations of a module that isn't declared in `RemoteModules`. */
  const operations = (module: string): RemoteModule => client.module(module as never);

  beforeEach(() => {
    // Makes the random pauses as long as their average.
    vi.spyOn(Math, 'random').mockReturnValue(0.5);
    vi.useFakeTimers();
    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(console, 'log').mockReturnValue();
    login.mockReset();
    server = new Server();
    vi.stubGlobal('fetch', () => server.info());
    client = new APIClient(server.open);
    client.onlogin(login);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  it('calls the waiters of `onload` once all modules are loaded, also those requested in the meantime', async () => {
    const seen: string[] = [];
    client.require('auth', () => {
      seen.push('auth');
      client.require('staff', () => seen.push('staff'));
      client.require('notice', () => seen.push('notice'));
    });
    client.onload(() => seen.push('first'));
    client.onload(() => seen.push('second'));
    await pass();
    expect(seen).toEqual(['auth', 'staff', 'notice', 'first', 'second']);

    client.require('auth', () => seen.push('held'));
    client.onload(() => seen.push('at once'));
    expect(seen.slice(5)).toEqual(['held', 'at once']);
    expect(server.current.asked).toEqual(['auth', 'staff', 'notice']);
  });

  describe('when the server refuses a module', () => {
    it('opens the login page and fails `onload` if a page needs the module', async () => {
      client.require('tripPlan');
      const woken = expect(client.onload()).rejects.toMatchObject({ code: -24 });
      await pass();
      await woken;
      expect(login).toHaveBeenCalledOnce();
    });

    it('only calls the callback with the error if the request had one', async () => {
      const asked = vi.fn();
      const woken = vi.fn();
      client.require('tripPlan', asked);
      client.onload(woken);
      await pass();
      expect(asked).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ code: -24 }));
      expect(woken).toHaveBeenCalledOnce();
      expect(login).not.toHaveBeenCalled();
    });

    it('resolves `onload` if a callback has requested another module instead, and that one is loaded', async () => {
      const woken = vi.fn();
      client.require('tripPlan');
      client.require('tripPlan', () => client.require('staff'));
      client.onload(woken);
      await pass();
      expect(woken).toHaveBeenCalledOnce();
      expect(login).not.toHaveBeenCalled();
    });

    it('requests the module again on the next connection, which may have another login', async () => {
      server.busy = 'auth';
      client.require('auth');
      client.require('tripPlan');
      await pass();
      server.busy = false;
      server.modules['tripPlan'] = {};
      server.current.drop();
      await pass(2);
      expect(server.current.asked).toContain('auth');
      expect(login).not.toHaveBeenCalled();
    });
  });

  it('runs the operations that the server allows without a login, and rejects the others', async () => {
    client.authenticate = (root, done) => done(ERR.NEED_LOGIN(), root);
    server.modules = { auth: { login: (name: string, reply: Reply) => reply(null, `hello ${name}`) } };
    const auth = operations('auth');
    const outcomes = Promise.allSettled([
      auth['login']('li'),
      auth['logon']('li'),
      operations('staff')['getStaff'](),
      client.onload(),
    ]);
    await pass();
    expect(await outcomes).toMatchObject([
      { value: 'hello li' },
      { reason: { message: 'API.auth.logon is undefined, not a Function.' } },
      { reason: { code: -24 } },
      { reason: { code: -24 } },
    ]);
    expect(login).toHaveBeenCalledOnce();
  });

  it.each([
    ['requests the usual modules together with the first one once the login is accepted', { staffId: 's1' }, 2],
    ['does not request the usual modules without a login', false, 0],
  ])('%s', async (_, authenticated, known) => {
    const usual = ['staff', 'tripPlan'] as never[];
    client.start({ usual, authenticate: (root, done) => done(null, Object.assign(root, { authenticated })) });
    client.onlogin(login);
    server.busy = true;
    await pass();
    expect(server.current.asked).toEqual(['auth', ...usual.slice(0, known)]);
    // No page needs the usual modules yet, so the login page must not open when the server refuses them.
    server.busy = false;
    server.current.drop();
    await pass(60);
    expect(login).not.toHaveBeenCalled();
  });

  describe('after the connection has ended', () => {
    it('loads the modules and subscribes to the events again, and fails the open calls', async () => {
      const heard = vi.fn();
      const ignored = vi.fn();
      const failed = vi.fn();
      let isWanted = true;
      server.modules['notice'] = { getNotice: () => {} };
      client.addEventListener(
        'modelUpdated:Notice:2',
        () => {},
        () => isWanted,
      );
      client.addEventListener('modelUpdated:Notice:1', heard);
      client.addEventListener('modelUpdated:Notice:1', ignored);
      operations('notice')['getNotice']({ id: '1' }).catch(failed);
      await pass();

      expect(Object.keys(server.current.listeners)).toEqual(['modelUpdated:Notice:2', 'modelUpdated:Notice:1']);

      isWanted = false;
      server.current.drop();
      await pass();
      expect(failed).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ code: 503 }));

      await pass(60);
      expect(server.connections).toHaveLength(2);
      expect(server.current.asked).toEqual(['notice']);
      expect(Object.keys(server.current.listeners)).toEqual(['modelUpdated:Notice:1']);
      server.current.listeners['modelUpdated:Notice:1']('changed');
      await pass();
      expect(heard).toHaveBeenCalledExactlyOnceWith('changed');
      expect(ignored).not.toHaveBeenCalled();
    });

    it('makes the pauses between the retries longer until it is connected', async () => {
      client.require('auth');
      await pass();
      server.current.drop();
      await pass(60);

      const from = server.connections.length - 1;
      const droppedAt = Date.now();
      server.reachable = false;
      server.current.drop();
      await pass(15);
      server.reachable = true;
      await pass(10);
      const healedAt = Date.now();
      server.current.drop();
      await pass(10);

      const times = server.connections.slice(from + 1).map(({ openedAt }) => openedAt);
      const pauses = times.map((time, i) => Math.round((time - (times[i - 1] ?? droppedAt)) / 1000));
      expect(pauses.slice(0, 5)).toEqual([1, 2, 3, 5, 8]);
      expect(Math.round((times[5] - healedAt) / 1000)).toBe(1);
      expect(times).toHaveLength(6);
    });

    it.each([0, 0.99])('with the random number %d, connects between 0.5 and 1.5 s later', async (random) => {
      vi.mocked(Math.random).mockReturnValue(random);
      client.require('auth');
      await pass();
      const droppedAt = Date.now();
      server.current.drop();
      await pass(2);
      expect((server.current.openedAt - droppedAt) / 1000).toBeCloseTo(0.5 + random, 1);
    });

    it('rejects calls during a long outage, and connects after it', async () => {
      client.require('auth');
      await pass();
      server.reachable = false;
      server.current.drop();
      await pass(60);
      const call = operations('staff')
        ['getStaff']()
        .catch((error) => error);
      await pass(15);
      expect(await Promise.race([call, 'still waits'])).toMatchObject({ code: 503 });
      server.reachable = true;
      await pass(1000);
      expect(client['I'].connected).toBe(true);
    });

    it('still retries after a pause when the connection has ended 50 times, each time just before a call', async () => {
      client.require('notice');
      await pass();
      for (let drop = 0; drop < 50; drop++) {
        server.current.drop();
        await pass();
        client.require('notice');
        await pass();
      }
      const { length } = server.connections;
      server.current.drop();
      await pass(0.5);
      expect(server.connections).toHaveLength(length);
      await pass(60);
      expect(server.connections).toHaveLength(length + 1);
    });

    it('connects at once when the phone is online again', async () => {
      client.require('auth');
      await pass();
      server.reachable = false;
      server.current.drop();
      await pass(60);
      server.reachable = true;
      dispatchEvent(new Event('online'));
      await pass(1);
      expect(client['I'].connected).toBe(true);
    });

    it('requests a module again that was still loading, and does not open the login page', async () => {
      const asked = vi.fn();
      const woken = vi.fn();
      server.busy = true;
      client.require('staff');
      client.require('notice', asked);
      void client.onload().then(woken);
      await pass();
      server.busy = false;
      server.current.drop();
      await pass(60);
      expect(asked).toHaveBeenCalledExactlyOnceWith(null, expect.anything());
      expect(woken).toHaveBeenCalledOnce();
      expect(login).not.toHaveBeenCalled();
    });
  });

  it('handles server events in the zone of `start()`, also after a timer has replaced the socket', async () => {
    // Like a browser, call the listeners of a socket in the zone in which it was opened.
    client = new APIClient((path, { onData, onEnd }) =>
      server.open(path, { onData: Zone.current.wrap(onData, 'data'), onEnd: Zone.current.wrap(onEnd, 'end') }),
    );
    const heard: unknown[] = [];
    const note = () => heard.push([Zone.current.name, Work.current]);
    const authenticate: Authenticate = (root, done) => (note(), done(null, root));
    Zone.current.fork({ name: 'app' }).run(() => byTap(() => client.start({ authenticate })));
    client.addEventListener('budget', note);
    await pass();
    server.current.silence();
    document.dispatchEvent(new Event('visibilitychange'));
    await pass(5);
    expect(server.connections).toHaveLength(2);
    server.current.listeners['budget']();
    await pass();
    expect(heard).toEqual(Array(3).fill(['app', undefined]));
  });

  describe('while the app is in the background', () => {
    const turnTo = (hidden: boolean, event = 'visibilitychange') => {
      vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden);
      document.dispatchEvent(new Event(event));
    };
    const isConnected = () => client['I'].connected;

    beforeEach(async () => {
      client.require('auth');
      await pass();
      turnTo(true);
    });

    it.each(['visibilitychange', 'resume'])('waits for the event %s before it connects again', async (event) => {
      server.current.drop();
      await pass(300);
      turnTo(true, 'online');
      await pass(300);
      expect(server.connections).toHaveLength(1);
      turnTo(false, event);
      await pass(0.1);
      expect(isConnected()).toBe(true);
    });

    it('still connects for a request, and goes on trying while a user waits', async () => {
      server.current.drop();
      await pass(300);
      client.require('staff');
      await pass(0.1);
      expect(isConnected()).toBe(true);

      server.reachable = false;
      server.current.drop();
      await pass();
      const call = byTap(() => client.signedIn());
      await pass(5);
      server.reachable = true;
      await Promise.all([call, pass(10)]);
      expect(isConnected()).toBe(true);
    });
  });

  describe('while a restarted server can not check logins yet', () => {
    const { modules } = new Server();
    /** Without a valid login, this server only gives out the module `auth`. */
    const restarted = { reachable: true, loginTrouble: { code: -500 }, modules: { auth: {} } };
    const recovered = { loginTrouble: null, modules };
    const tap = () => byTap(() => void client.require('notice'));

    beforeEach(async () => {
      client.authenticate = (root, done) =>
        root.authenticate({ tokenId: '', timestamp: new Date(), sign: '', staffId: null }, done);
      client.require('staff');
      await pass();
    });

    it.each([
      ['a restart of seconds', 0, () => server.current.drop()],
      // After 50 s, half a minute passes between a failed login check and the next one.
      ['a restart of almost a minute', 50, () => [(server.reachable = false), server.current.drop()]],
      ['a connection that broke without an error', 0, () => [server.current.silence(), client.require('notice')]],
    ])('does not open the login page after %s', async (_, seconds, breakDown) => {
      breakDown();
      await pass(seconds);
      Object.assign(server, restarted);
      await pass(20);
      expect(server.current.asked).toEqual([]);
      Object.assign(server, recovered);
      await pass(60);
      expect(server.current.asked).toContain('staff');
      expect(login).not.toHaveBeenCalled();
    });

    it.each([
      ['waits', () => {}],
      ['taps again and again', tap],
    ])('opens the login page after a minute if the user %s, because this login may be the cause', async (_, act) => {
      server.current.drop();
      Object.assign(server, restarted);
      for (let second = 0; second < 60; second++) {
        if (second === 45) expect(login).not.toHaveBeenCalled();
        act();
        await pass(1);
      }
      expect(login).toHaveBeenCalled();
    });

    it('does not count the time in the background', async () => {
      const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
      const turn = (event: string) => document.dispatchEvent(new Event(event));
      server.current.drop();
      Object.assign(server, restarted);
      await pass(30);
      isHidden.mockReturnValue(true);
      turn('visibilitychange');
      for (let time = 0; time < 10; time++) {
        tap();
        await pass(30);
      }
      isHidden.mockReturnValue(false);
      turn('visibilitychange');
      for (let second = 0; second < 60; second++) {
        if (second === 45) expect(login).not.toHaveBeenCalled();
        turn('online');
        await pass(1);
      }
      expect(login).toHaveBeenCalled();
    });

    it('does not count the time in which the phone sleeps, if it only sends the event `resume`', async () => {
      server.current.drop();
      Object.assign(server, restarted);
      await pass(30);
      vi.setSystemTime(Date.now() + 600_000);
      document.dispatchEvent(new Event('resume'));
      await pass(45);
      expect(login).not.toHaveBeenCalled();
      await pass(30);
      expect(login).toHaveBeenCalled();
    });

    it('does not open the login page if a module can not be loaded yet', async () => {
      server.current.drop();
      server.modules = {};
      server.refusal = { code: -500 };
      await pass(5);
      expect(server.current.asked).toContain('staff');
      expect(login).not.toHaveBeenCalled();
    });
  });

  describe('after an outage of five minutes', () => {
    const look = () => byTap(() => void client.require('staff'));
    const turn = (name: string) => () => void document.dispatchEvent(new Event(name));
    const isConnected = () => client['I'].connected;

    beforeEach(async () => {
      client.require('auth');
      await pass();
      server.reachable = false;
      server.current.drop();
      await pass(300);
    });

    it('connects within 5 s if a user has made a request 10 s before its end', async () => {
      look();
      await pass(10);
      server.reachable = true;
      await pass(5);
      expect(isConnected()).toBe(true);
    });

    it('keeps the long pauses if only the app itself makes requests', async () => {
      const { length } = server.connections;
      for (let minute = 0; minute < 10; minute++) {
        client.require('staff');
        await pass(60);
      }
      expect(server.connections.length - length).toBeLessThanOrEqual(20);
    });

    it.each([
      ['the user makes a request', 10, look, 0.1],
      ['the user makes a request, and sockets open one at a time', 10, look, 0.1],
      ['the user comes back', 10, turn('visibilitychange'), 0.1],
      ['the phone is online again', 1, () => [turn('offline')(), turn('online')()], 0.1],
      ['the user makes a request early', 1, look, 5],
    ])('replaces a socket that hangs when %s', async (title, age, act, seconds) => {
      Object.assign(server, { reachable: true, hangs: true, opensSingly: title.endsWith('one at a time') });
      const { length } = server.connections;
      while (server.connections.length === length) await pass(1);
      await pass(age);
      server.hangs = false;
      act();
      await pass(seconds);
      expect(isConnected()).toBe(true);
    });

    it('gives a slow server more time after a socket was replaced there', async () => {
      Object.assign(server, { reachable: true, roundTrip: 3.5, info: async () => {} });
      for (const seconds of [13, 8]) {
        look();
        await pass(seconds);
        expect(isConnected()).toBe(true);
        await pass(60);
        for (const connection of server.connections) connection.drop();
        await pass();
      }
    });

    it('replaces a socket that hangs soon after a quick connection', async () => {
      Object.assign(server, { reachable: true, opensSingly: true });
      for (const _ of ['first', 'soon after']) {
        server.hangs = true;
        look();
        await pass(1);
        server.hangs = false;
        await pass(6);
        expect(isConnected()).toBe(true);
        server.current.drop();
        await pass();
      }
    });

    it('also replaces a socket that hangs soon after others have hung', async () => {
      Object.assign(server, { reachable: true, hangs: true, opensSingly: true });
      look();
      await pass(8);
      server.reachable = false;
      server.current.drop();
      await pass(10);
      server.reachable = true;
      look();
      await pass(3);
      server.hangs = false;
      await pass(5);
      expect(isConnected()).toBe(true);
    });

    it.each([
      ['network', 12, 0, 25],
      ['login', 0.1, 12, 13],
      ['server', 6, 0, 18],
      ['server that refuses every second socket', 6, 0, 30],
    ])('connects with a slow %s, however often the user makes requests', async (slow, roundTrip, signing, seconds) => {
      Object.assign(server, { reachable: true, roundTrip, opensSingly: slow.includes('refuses') });
      if (slow.startsWith('server')) server.info = async () => {};
      const { length } = server.connections;
      const accepts = () => (server.connections.length - length) % 2 === 1;
      if (server.opensSingly) Object.defineProperty(server, 'reachable', { get: accepts });
      client.authenticate = (root, done) => void setTimeout(() => done(null, root), 1000 * signing);
      for (let second = 0; second < seconds; second++) {
        look();
        turn('visibilitychange')();
        await pass(1);
      }
      expect(isConnected()).toBe(true);
    });
  });

  it('keeps a socket that is being opened when the phone sends the event `online`', async () => {
    server.roundTrip = 2;
    client.require('auth');
    await pass(3);
    document.dispatchEvent(new Event('online'));
    await pass(2);
    expect([client['I'].connected, server.connections.length]).toEqual([true, 1]);
  });

  it('lets requests wait for the next socket after a failure, and rejects them after a timeout', async () => {
    server.reachable = false;
    const first = client.onload();
    await pass(0.5);
    server.reachable = true;
    client.require('staff');
    await pass();
    await expect(first).resolves.toBeUndefined();

    server = new Server();
    server.reachable = false;
    client = new APIClient(server.open);
    const outcomes = Promise.allSettled([client.onload(), operations('staff')['getStaff'](), client.connect()]);
    await pass(15);
    expect(await outcomes).toMatchObject(Array(3).fill({ reason: { code: 503 } }));
    // An app that was opened while the server was down connects by itself.
    server.reachable = true;
    await pass(60);
    expect(client['I'].connected).toBe(true);
  });

  describe('on a connection that has broken without an error', () => {
    const saved = vi.fn();

    beforeEach(async () => {
      saved.mockReset();
      server.modules['notice'] = {
        saveNotice: (_: object, reply: Reply) => (saved(), reply(null, 'saved')),
        search() {},
      };
      client.require('notice');
      await pass();
    });

    it('opens another one if neither a call nor a probe gets an answer', async () => {
      server.current.silence();
      const call = operations('notice')['search']().catch(isUnanswered);
      await pass(11);
      expect([await call, server.connections.length, client['I'].connected]).toEqual([true, 2, true]);
    });

    it('keeps the connection during a slow call, and sends only one probe', async () => {
      const { asked } = server.current;
      const before = asked.length;
      void operations('notice')['search']();
      await pass(60);
      expect([server.connections.length, asked.slice(before)]).toEqual([1, ['auth']]);
    });

    it.each(['visibilitychange', 'resume', 'online'])('sends a probe at once on the event %s', async (event) => {
      document.dispatchEvent(new Event(event));
      await pass(5);
      expect(server.connections).toHaveLength(1);
      server.current.silence();
      document.dispatchEvent(new Event(event));
      await pass(4);
      expect(server.connections).toHaveLength(2);
    });

    it('sends a call after a long silence on the next connection, and only once', async () => {
      await pass(60);
      server.current.silence();
      const call = operations('notice')['saveNotice']({});
      await pass(4);
      expect(await call).toBe('saved');
      expect([saved.mock.calls.length, server.connections.length]).toEqual([1, 2]);
    });

    it('rejects open calls if no other connection can be opened either', async () => {
      server.current.silence();
      server.reachable = false;
      const call = operations('notice')['saveNotice']({}).catch(isUnanswered);
      await pass(30);
      expect(await call).toBe(true);
    });
  });

  describe('on a slow network', () => {
    const save = () =>
      operations('notice')
        ['saveNotice']({})
        .catch((error) => error);

    beforeEach(() => {
      server.modules['notice'] = { saveNotice: (_: object, reply: Reply) => reply(null, 'saved') };
    });

    it.each([
      [3.4, 'are as slow'],
      [6, 'are refused'],
      [9, 'are as slow'],
      [12, 'are as slow'],
    ])('waits %d s for an answer when the user comes back and other connections %s', async (seconds, others) => {
      client.require('notice');
      await pass();
      const { connection } = client;
      Object.assign(server, { roundTrip: seconds, reachable: others !== 'are refused' });
      const calls = [save(), save()];
      await pass(0.1);
      document.dispatchEvent(new Event('visibilitychange'));
      await pass(60);
      expect(await Promise.all(calls)).toEqual(['saved', 'saved']);
      expect(client.connection).toBe(connection);
      expect(server.connections.filter(({ isOpen }) => isOpen())).toHaveLength(1);
    });

    it.each([
      [6, 1],
      [12, 2],
    ])('with a round trip of %d s connects with socket %d', async (seconds, sockets) => {
      server.roundTrip = seconds;
      let reloads = false;
      client.authenticate = (root, done, mustReload) =>
        root.authenticate({ tokenId: '', timestamp: new Date(), sign: '', staffId: null }, (...signed) => {
          reloads = mustReload();
          done(...signed);
        });
      client.require('notice');
      await pass(60);
      expect([client['I'].connected, server.connections.length]).toEqual([true, sockets]);
      // The requests of the first pages have failed by now, so the pages must load again.
      expect(reloads).toBe(true);
    });
  });

  it('sends a probe when the phone has changed to another network, but not for a new estimate of the speed', async () => {
    const network = Object.assign(new EventTarget(), { type: 'wifi' });
    vi.stubGlobal('navigator', { connection: network });
    client = new APIClient(server.open);
    vi.unstubAllGlobals();
    client.require('auth');
    await pass();
    server.current.silence();
    network.dispatchEvent(new Event('change'));
    await pass(30);
    expect(server.connections).toHaveLength(1);
    network.type = 'cellular';
    network.dispatchEvent(new Event('change'));
    await pass(4);
    expect(server.connections).toHaveLength(2);
  });

  it('does not wait for a module that never arrives before it loads others, and requests it again later', async () => {
    server.modules['hotel'] = { find: (reply: Reply) => reply(null, 'found') };
    server.busy = 'hotel';
    const find = () =>
      operations('hotel')
        ['find']()
        .catch((error) => error);
    const first = find();
    await pass();
    server.modules['notice'] = { search: (reply: Reply) => reply(null, 'found') };
    const other = operations('notice')['search']();
    await pass();
    expect(await other).toBe('found');
    await pass(15);
    expect(await first).toMatchObject({ code: 503, isUnanswered: false });
    expect(login).not.toHaveBeenCalled();
    server.busy = false;
    const second = find();
    await pass();
    expect(await second).toBe('found');
  });

  it('requests a lost module again, also when the user has changed the company', async () => {
    server.modules['hotel'] = { find: (reply: Reply) => reply(null, 'found') };
    server.busy = 'hotel';
    client.require('hotel');
    await pass();
    server.busy = false;
    changeUser();
    const call = operations('hotel')['find']();
    await Promise.all([expect(call).resolves.toBe('found'), pass(5)]);
  });

  it('opens another connection if the login check gets no answer', async () => {
    let times = 0;
    client.authenticate = (root, done) => void (times++ && done(null, root));
    client.require('auth');
    await pass(20);
    expect([times, client['I'].connected]).toEqual([2, true]);
  });

  it('does not open the login page after a reconnect if nobody was logged in before', async () => {
    client.authenticate = (root, done) => done(ERR.NEED_LOGIN(), root);
    server.modules = { auth: {} };
    await Promise.all([expect(client.signedIn()).rejects.toMatchObject({ code: -24 }), pass()]);
    client.require('auth');
    await pass();
    login.mockReset();
    server.current.drop();
    await pass(60);
    expect([client['I'].connected, server.current.asked]).toEqual([true, ['auth']]);
    expect(login).not.toHaveBeenCalled();
  });

  it('has the login checked once when the server refuses several calls because the login is missing', async () => {
    let authenticated: object | undefined = { staffId: 's1' };
    client.authenticate = (root, done) => done(null, Object.assign(root, { authenticated }));
    const forgotten = (_id: string, reply: (error: object) => void) => reply(ERR.NEED_LOGIN());
    server.modules['notice'] = { getNotice: forgotten };
    client.require('notice');
    await pass();
    authenticated = undefined;
    delete server.modules['notice'];
    const refused = ['1', '2'].map((id) =>
      operations('notice')
        ['getNotice'](id)
        .catch(({ code }) => code),
    );
    await pass(60);
    expect([await Promise.all(refused), server.connections.length]).toEqual([[-24, -24], 2]);
    expect(login).toHaveBeenCalledOnce();
  });

  it('does not reconnect again for an operation that is refused although the login is valid', async () => {
    const refusals: unknown[] = [];
    const ask = () =>
      operations('notice')
        ['getNotice']()
        .catch(({ code }) => refusals.push(code));
    client.authenticate = (root, done) => {
      done(null, Object.assign(root, { authenticated: { staffId: 's1' } }));
      // Pages repeat their requests when the app is connected again.
      void ask();
    };
    server.modules['notice'] = { getNotice: (reply: Reply) => reply(ERR.NEED_LOGIN()) };
    server.roundTrip = 0.1;
    client.require('notice');
    await pass(50);
    void ask();
    await pass(5);
    expect([refusals, server.connections.length]).toEqual([[-24, -24, -24], 2]);
    // After these 10 s, the last login check is more than a minute ago, so a refused call starts another one.
    await pass(10);
    void ask();
    await pass(5);
    expect([refusals.length, server.connections.length]).toEqual([5, 3]);
  });

  it('marks the error of a call as unanswered only if the call was sent before the connection ended', async () => {
    server.modules['notice'] = { getNotice: () => {} };
    client.require('notice');
    await pass();
    const notice = client.require('notice')!;
    const getNotice = () => notice['getNotice']().catch((error) => error);
    const sent = getNotice();
    server.current.drop();
    await pass(1);
    const failures = [await sent, await getNotice()];
    expect(failures).toMatchObject([{ code: 503 }, { code: 503 }]);
    expect(failures.map(isUnanswered)).toEqual([true, false]);
  });

  it('does not send a call of the previous user after a reconnect', async () => {
    const saved = vi.fn();
    server.modules['notice'] = { saveNotice: saved };
    const call = operations('notice')['saveNotice']({ id: 'of the former user' });
    changeUser();
    await Promise.all([expect(call).rejects.toThrow(LoginEnded), pass()]);
    expect(saved).not.toHaveBeenCalled();
  });

  it('rejects at once if the address is invalid', async () => {
    client = new APIClient(() => {
      throw new Error('no such address');
    });
    await expect(operations('staff')['getStaff']()).rejects.toThrow('no such address');
    await expect(client.onload()).rejects.toThrow('no such address');
  });

  describe('after random faults of the network and the server', () => {
    const request = { tokenId: '', timestamp: new Date(), sign: '', staffId: null };

    /** Runs an app through 25 random steps, repairs the network, and returns the state of the app 90 seconds later. */
    async function walk(seed: number) {
      let state = seed + 1;
      const random = (below: number) => (state = (state * 48271) % 0x7fffffff) % below;

      const carriedOut: number[] = [];
      const goodLine = { reachable: true, hangs: false, roundTrip: 0.1 };
      server = Object.assign(new Server(), goodLine, { opensSingly: seed % 2 === 1 });
      server.modules['notice'] = {
        look: (reply: Reply) => reply(null, 'seen'),
        change: (id: number, reply: Reply) => (carriedOut.push(id), reply(null)),
        refuse: (reply: Reply) => reply(ERR.NEED_LOGIN()),
      };
      client = new APIClient(server.open);
      const { look, change, refuse } = operations('notice');
      let waiting = 0;
      const call = (ask: () => Promise<unknown>) => {
        waiting++;
        return byTap(ask)
          .catch(() => {})
          .finally(() => waiting--);
      };
      client.authenticate = (root, done) =>
        root.authenticate(request, (error, signed = root) => {
          done(error, Object.assign(signed, { authenticated: !error && { staffId: 's1' } }));
          // A page repeats its request on each new connection. The server refuses this operation in spite of the login.
          void call(refuse);
        });

      let changes = 0;
      const steps = [
        () => void call(look),
        () => void call(() => change(changes++)),
        () => server.connections.forEach((line) => random(2) && line.silence()),
        () => server.connections.forEach((line) => random(2) && line.drop()),
        () => (server.reachable = !server.reachable),
        () => (server.hangs = !server.hangs),
        () => (server.roundTrip = random(13)),
        () => (server.roundTrip = 0.1),
        () => document.dispatchEvent(new Event('visibilitychange')),
        () => (changeUser(), void client.reload_all_modules()),
      ];
      for (let step = 0; step < 25; step++) {
        steps[random(steps.length)]();
        await pass([0.01, 1, 7, 30, 90][random(5)]);
      }

      Object.assign(server, goodLine);
      const { length } = server.connections;
      const until = Date.now() + 90_000;
      let seen: unknown;
      const lookUntilSeen = async () => {
        while (!seen && Date.now() < until) seen = await call(look);
      };
      void lookUntilSeen();
      await pass(90);
      const open = server.connections.filter(({ isOpen }) => isOpen()).length;
      const isStorm = server.connections.length - length > 5;
      client.end();
      vi.clearAllTimers();
      return { seen, open, waiting, isStorm, twice: carriedOut.length - new Set(carriedOut).size };
    }

    // Each test has its own timeout, so many short tests also pass on a slow machine.
    it.each(Array.from({ length: 20 }, (_, i) => 10 * i))(
      'connects and answers once all is well again, from seed %d',
      async (first) => {
        onlyLook('notice', ['look']);
        const good = { seen: 'seen', open: 1, waiting: 0, isStorm: false, twice: 0 };
        for (let seed = first; seed < first + 10; seed++) expect(await walk(seed), `seed ${seed}`).toEqual(good);
      },
    );
  });

  it('opens a new connection for a new login, also after modules were refused', async () => {
    client.authenticate = (root, done) => done(ERR.NEED_LOGIN(), root);
    client.require('staff');
    await pass();
    client.require('tripPlan');
    client.authenticate = (root, done) => done(null, Object.assign(root, { authenticated: { staffId: 's1' } }));
    server.modules['tripPlan'] = {};

    let reloaded = false;
    void client.reload_all_modules().then(() => (reloaded = true));
    await pass();
    expect(reloaded).toBe(true);
    expect(server.connections).toHaveLength(2);
    expect(server.current.asked.sort()).toEqual(['staff', 'tripPlan']);

    // The late end of the old connection must not affect the new one.
    await pass(60);
    expect(server.connections).toHaveLength(2);
    expect(client.isLoginAccepted).toBe(true);
  });
});
