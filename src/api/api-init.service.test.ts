/*
 * Checks how the app picks its servers at startup, registers its hooks on the connection and signs
 * in with the stored login. A fake `fetch` notes each address in `probed` and answers as
 * `infoStatus` and `answering` direct, so a test steers the choice by changing these between
 * calls. `settings`, `C`, `API` and the session outlive a single test, so the setups assign the
 * parts that matter. The sign-in tests call `apiAuth` directly with a fake root and follow its
 * order through document events.
 */
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { settings } from '@settings';
import { EventBus } from '@shared/event-bus';
import { storedLogin } from '@shared/login-keys';
import { loginFailed } from '@shared/login-topics';
import { ApiInitService, lookForServers } from './api-init.service';
import { CacheFactory } from './model';
import { C } from './config';
import { APIClient } from './rpc/api-client';
import { API, type ServerRoot, getSession } from './rpc/client';
import { signToken } from './signature';

const addresses = { ...settings };

describe('ApiInitService', () => {
  let init: ApiInitService;
  let probed: string[];
  let infoStatus: number | undefined;
  const mustReload = () => false;
  /** Addresses of the servers that answer while `infoStatus` is undefined. All others are down. */
  let answering: string[];

  beforeEach(() => {
    localStorage.clear();
    for (const log of ['log', 'warn', 'error'] as const) vi.spyOn(console, log).mockImplementation(() => {});
    vi.spyOn(APIClient.prototype, 'require').mockReturnValue(undefined);
    // Must come before the service is injected, since `APIHostNew` takes its first value from
    // these settings on construction.
    Object.assign(settings, {
      defaultApi: 'https://live.test',
      newerServices: {
        production: 'https://api.live.test',
        test: { api: 'https://try.test', address: 'https://api.try.test' },
        development: { api: 'https://dev.test', address: 'https://api.dev.test' },
      },
    });
    probed = [];
    infoStatus = 200;
    answering = [];
    vi.stubGlobal('fetch', async (address: string) => {
      probed.push(address);
      const isThere = answering.some((server) => address.startsWith(server));
      // A rejection, unlike an error status, makes `registerAPI` keep the servers for now and look
      // again through `API.beforeConnect`.
      if (!infoStatus && !isThere) throw new TypeError('Failed to fetch');
      return new Response('{}', { status: infoStatus ?? 200 });
    });
    API.setpath('./API');
    delete C.api;
    C.$config = {};
    init = TestBed.inject(ApiInitService);
  });
  afterEach(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
    Object.assign(settings, addresses);
  });

  // `/API` shrinks to nothing, which `apiBase` turns into a dot. The demo server matches neither
  // the test nor the development entry, so it gets the production address. Without a configured
  // API, `use` isn't called: `APIhost` stays undefined and the request goes to the current
  // `API.address`.
  it.each([
    ['https://try.test/API', 'https://try.test', 'https://api.try.test'],
    ['https://dev.test', 'https://dev.test', 'https://api.dev.test'],
    ['https://demo.test', 'https://demo.test', 'https://api.live.test'],
    ['/API', '.', 'https://api.live.test'],
    [undefined, undefined, 'https://api.live.test'],
  ])('finds the servers of the configured API %s', async (api, host, newer) => {
    if (api) C.api = C.$config.api = api;
    await init.registerAPI();
    const address = host ?? '.';
    expect([API.address, init.APIhost, init.APIHostNew]).toEqual([address, host, newer]);
    expect([C.api, C.$config.api]).toEqual([host, host]);
    expect(probed).toEqual([`${address}/API/info`]);
  });

  it('uses the answer to `lookForServers`, without a second request', async () => {
    C.api = 'https://try.test/API';
    lookForServers();
    await vi.waitFor(() => expect(probed).toHaveLength(1));
    // From here on a new request would fail and add a second address to `probed`, so `registerAPI`
    // has to take over the answer that is already there.
    infoStatus = undefined;
    await init.registerAPI();
    expect([API.address, probed]).toEqual(['https://try.test', ['https://try.test/API/info']]);
  });

  describe('switches from the configured servers to the default ones', () => {
    const chosen = () => [API.address, init.APIhost, init.APIHostNew];
    const configured = ['https://try.test', 'https://try.test', 'https://api.try.test'];
    const others = ['https://live.test', 'https://live.test', 'https://api.live.test'];

    beforeEach(() => (C.api = 'https://try.test'));

    it('at once if they answer with an error', async () => {
      infoStatus = 404;
      await init.registerAPI();
      expect(chosen()).toEqual(others);
    });

    it.each([
      ['not if no server answers', [], configured],
      ['not if the configured servers answer again', ['https://try.test', 'https://live.test'], configured],
      ['if only the default servers answer', ['https://live.test'], others],
    ])('%s', async (_, there, expected) => {
      infoStatus = undefined;
      const look = vi.spyOn(API, 'beforeConnect');
      const reload = vi.spyOn(API, 'reload_all_modules').mockResolvedValue();
      await init.registerAPI();
      expect(chosen()).toEqual(configured);
      // Set only now, so that the first request fails in all cases and the callback given to
      // `beforeConnect` decides. It asks both servers, and switches only if the configured one is
      // still down and the default one answers.
      answering = there;
      look.mock.lastCall![0]();
      // The callback doesn't return its promise. The timer fires after the pending promise steps,
      // so both probes are settled by then.
      await new Promise((resolve) => setTimeout(resolve));
      expect(chosen()).toEqual(expected);
      expect(reload).toHaveBeenCalledTimes(expected === others ? 1 : 0);
    });
  });

  it('stores an id for the installation once, and sets the hooks of the connection', async () => {
    const caches = new CacheFactory();
    const trips = caches.createCache('TripPlan');
    trips.put('1', {});
    const start = vi.spyOn(API, 'start');
    const topics: unknown[] = [];
    // Notes `needLogin` at the moment of the event: `onlogin` publishes first and sets the flag
    // afterwards, hence false here and true at the end.
    TestBed.inject(EventBus).subscribe(loginFailed, () => topics.push(init.needLogin), TestBed.inject(DestroyRef));

    await init.initAPI(caches);
    const uid = localStorage.getItem('uid');
    expect(uid).toMatch(/^chengfan\d{13}Id$/);

    const { beforeReconnect, onlogin } = start.mock.lastCall![0];
    beforeReconnect!();
    expect(trips.get('1')).toBeUndefined();
    onlogin!();
    expect([topics, init.needLogin]).toEqual([[false], true]);

    // A different id, so that a second write would show even within the same millisecond.
    localStorage.setItem('uid', 'chengfan1Id');
    await init.initAPI(caches);
    expect(localStorage.getItem('uid')).toBe('chengfan1Id');
  });

  describe('signs in on a new connection', () => {
    const login = { accountId: 'a1', tokenId: 't1', token: 'secret' };
    const events: string[] = [];
    // Adds the staff id that the session has during the event, which reveals whether the event
    // comes before or after the session is updated.
    const listen = (event: Event) => events.push(`${event.type} ${getSession().staffId}`);
    const names = ['CONNECT_SUCCESS', 'CONNECT_FAILED', 'needJPushId'];

    beforeEach(() => {
      events.length = 0;
      Object.assign(getSession(), { accountId: undefined, staffId: 'before' });
      for (const name of names) document.addEventListener(name, listen);
    });
    afterEach(() => {
      for (const name of names) document.removeEventListener(name, listen);
    });

    // Builds a server that replies synchronously, so `apiAuth` has finished when it returns.
    // `signed` is the root handed back with the reply, distinct from the `root` that was asked.
    const server = (error: unknown, authenticated?: ServerRoot['authenticated']) => {
      const requests: Parameters<ServerRoot['authenticate']>[0][] = [];
      const signed = { authenticated } as ServerRoot;
      const root = {
        authenticate: (request, reply) => (requests.push(request), reply(error, signed)),
      } as ServerRoot;
      return { root, signed, requests };
    };

    // The staff id may be stored as JSON text or as plain text. Without one, the request carries
    // null.
    it.each([
      ['"s2"', 's2'],
      ['0a1b-2c3d', '0a1b-2c3d'],
      [undefined, null],
    ])('with the stored login and the acting staff %s', (stored, staffId) => {
      localStorage.setItem('auth_data', JSON.stringify(login));
      if (stored) localStorage.setItem('CF_CURRENT_STAFF_ID', stored);
      const { root, signed, requests } = server(null, { staffId: 's9' });
      const done = vi.fn();
      init.apiAuth(root, done, mustReload);

      const [{ timestamp, ...request }] = requests;
      expect(request).toEqual({ tokenId: 't1', sign: signToken('a1', 't1', 'secret', timestamp), staffId });
      expect(events).toEqual(['CONNECT_SUCCESS before', 'needJPushId s9']);
      expect(getSession()).toMatchObject({ accountId: 'a1', tokenId: 't1', staffId: 's9' });
      expect(done).toHaveBeenCalledExactlyOnceWith(null, signed);
    });

    // `onlogin` ends the stored login only if its `tokenId` equals the refused one. After a
    // refusal of `t1`, a stored `t1` is removed and a stored `t2` stays. An acceptance leaves no
    // refused id, so `t1` stays.
    it.each([
      ['the refused login ends', false, 't1', undefined],
      ['a newer login stays', false, 't2', 't2'],
      ['an accepted login stays', { staffId: 's9' }, 't1', 't1'],
    ] as const)('and the servers ask for a login later: %s', async (_, answer, present, kept) => {
      const start = vi.spyOn(API, 'start');
      await init.initAPI(new CacheFactory());
      localStorage.setItem('auth_data', JSON.stringify(login));
      init.apiAuth(server(null, answer).root, () => {}, mustReload);
      localStorage.setItem('auth_data', JSON.stringify({ ...login, tokenId: present }));
      start.mock.lastCall![0].onlogin!();
      expect(storedLogin.get()?.tokenId).toBe(kept);
    });

    it('and distinguishes a refused login, a failed call and a missing login', () => {
      localStorage.setItem('auth_data', JSON.stringify(login));
      const refused = server(null, false);
      init.apiAuth(refused.root, () => {}, mustReload);
      expect(events).toEqual(['CONNECT_FAILED before', 'needJPushId false']);

      events.length = 0;
      const done = vi.fn();
      // An error skips the whole evaluation of the reply: no events and no change to the session,
      // only `done` with the error.
      init.apiAuth(server('broken').root, done, mustReload);
      expect(done.mock.calls[0][0]).toBe('broken');

      // An incomplete login is turned down before any request, with the session's ids cleared and
      // the unsigned root passed on.
      localStorage.setItem('auth_data', JSON.stringify({ ...login, token: '' }));
      const unasked = server(null, { staffId: 's9' });
      init.apiAuth(unasked.root, done, mustReload);
      expect(done.mock.lastCall).toEqual([expect.objectContaining({ code: -24, msg: '登录已失效' }), unasked.root]);
      expect([events, unasked.requests]).toEqual([[], []]);
      expect(getSession()).toMatchObject({ accountId: undefined, staffId: undefined });
    });
  });
});
