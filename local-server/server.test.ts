/*
 * Exercises the local server from outside, over real connections, and compares its answers with
 * the sample data. One server serves nearly the whole suite and is reset before each test; the
 * tests of the built app start a second one, because they need a `dist` folder of their own. Calls
 * over the socket go through `app`, which a test connects first and which the helpers further down
 * read when they run. Plain requests go through `http`. `server.signIn` gives the tests logins and
 * staff ids directly, without a call from the app.
 */
import { createHash } from 'node:crypto';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, join } from 'node:path';
import { startServer, type LocalServer } from './server';
import { authString, signature, TestApp, type LoginRecord, type Root } from './testing/test-app';
import { control, requestsOf, reset, testServer } from './testing/test-server';

const server = await testServer();
/**
 * Shared by the tests and the helpers `getStaffs` and `company`, so a test has to assign it before
 * it calls them.
 */
let app: TestApp;
// The tests rename, create and delete records and set rules for answers. Without the reset, a
// later test would find those changes in place of the sample data.
beforeEach(() => reset(server));

/**
 * `server.url` ends with a slash, so `path` has to start without one. An undefined body is left
 * out altogether, because `fetch` refuses a GET request that has a body.
 */
const http = (method: string, path: string, body?: unknown, headers: Record<string, string> = {}) =>
  fetch(server.url + path, {
    method,
    body: body === undefined ? undefined : JSON.stringify(body),
    headers: { 'content-type': 'application/json', ...headers },
  });

describe('signing in', () => {
  it('accepts a mobile number with its password, and returns a login for the next connection', async () => {
    app = await TestApp.connect(server);
    const login = await app.call<LoginRecord>('auth.login', { account: '13800000002', pwd: 'abc123' });
    // The promise drops the callback's first argument and doesn't reject on a refusal. The outcome
    // is in `authenticated`: an object with the ids, or false.
    const authenticate = (request: object) =>
      new Promise<Root>((done) => app.root.authenticate(request, (_, root) => done(root as unknown as Root)));

    const { authenticated } = await authenticate({ ...signature(login), staffId: null });
    expect(authenticated).toEqual({ accountId: login.accountId, staffId: expect.any(String) });
    // The account's other values stay genuine, so the refusal can only be due to the token.
    const forged = await authenticate({ ...signature({ ...login, token: 'guessed' }), staffId: null });
    expect(forged.authenticated).toBe(false);
  });

  // A wrong password and an unknown number give the same code, -21, so the code doesn't reveal
  // which numbers have an account.
  it.each([
    ['a wrong password', { account: '13800000002', pwd: 'abc124' }, -21],
    ['an unknown mobile number', { account: '13811111111', pwd: 'abc123' }, -21],
    ['an e-mail address that is not activated', { account: 'he.xinyue@yunling.example', pwd: 'abc123' }, -38],
  ])('refuses %s', async (_, request, code) => {
    app = await TestApp.connect(server);
    await expect(app.call('auth.login', request)).rejects.toMatchObject({ code });
  });

  it('lets a person choose only their own companies, and only those that allow login', async () => {
    app = await TestApp.connect(server, '13800000001');
    const mine = await app.call<{ id: string; companyId: string }[]>('staff.getStaffsByAccountId');
    // `Promise.all` keeps the order of `mine`, so the expected list also checks the order in which
    // the companies arrive. `!!` turns the answer to the choice into true or false.
    const names = await Promise.all(
      mine.map(async ({ id, companyId }) => {
        const { name } = await app.call<{ name: string }>('company.getCompany', { id: companyId });
        return [name, !!(await app.call('auth.setCurrentStaffId', { staffId: id }))];
      }),
    );
    expect(names).toEqual([
      ['杭州云岭智能科技有限公司', true],
      ['上海禾木设计咨询有限公司', true],
      ['苏州安澜精密制造有限公司', false],
    ]);
    // This is another person's staff id. `app` stays signed in as the first person, and the
    // refusal is a null answer, not an error.
    const { staffId } = server.signIn('13800000002');
    expect(await app.call('auth.setCurrentStaffId', { staffId })).toBeNull();
  });
});

describe('without a login', () => {
  it('the app gets only the modules that signing in needs', async () => {
    app = await TestApp.connect(server);
    expect(await app.call('checkcode.getMsgCheckCode', { mobile: '13800000002' })).toHaveProperty('ticket');
    await expect(app.call('staff.getStaffs', {})).rejects.toEqual({ code: -24, msg: '登录已失效' });
    // `auth.login` works without a login, but this method of the same module doesn't, so being in
    // an open module isn't enough.
    await expect(app.call('auth.getAccounts', {})).rejects.toMatchObject({ code: -24 });
  });

  it('an app whose login the server no longer knows is refused', async () => {
    app = await TestApp.connect(server, '13800000002');
    // Shows that the login works before the reset, so that the refusal afterwards can be put down
    // to the reset.
    await app.call('staff.getStaffs', {});
    await reset(server);
    await expect(app.call('staff.getStaffs', {})).rejects.toMatchObject({ code: -24 });
  });
});

describe('records', () => {
  it('are listed page by page and arrive as entities', async () => {
    app = await TestApp.connect(server, '13800000002');
    const { staffId } = server.signIn('13800000002');
    const me = await app.call<Record<string, unknown>>('staff.getStaff', { id: staffId });
    expect(me).toMatchObject({ __class: 'API.Staff', name: '林晓舟', createdAt: { __class: 'Date' } });

    const query = { where: { companyId: me['companyId'] }, order: [['name', 'asc']], limit: 20 };
    // `count` is the number of all matches, not the length of a page. As it is above 40, both
    // pages are full, and 20 + 20 ids give a set of 40 only if no id is on both pages. One shared
    // id would give 39.
    const pages = await Promise.all(
      [0, 20].map((offset) => app.call<{ ids: string[]; count: number }>('staff.getStaffs', { ...query, offset })),
    );
    expect(pages[0].count).toBeGreaterThan(40);
    expect(new Set(pages.flatMap(({ ids }) => ids)).size).toBe(40);
  });

  it('are announced to listening apps when they change', async () => {
    app = await TestApp.connect(server, '13800000002');
    const other = await TestApp.connect(server, '13800000003');
    const { staffId: id } = server.signIn('13800000002');
    // Both apps have to listen before the record changes, because the event is sent once, at the
    // time of the change.
    const heard = Promise.all([app, other].map((each) => each.event(`modelUpdated:Staff:${id}`)));
    await other.call('staff.getStaff', { id });
    const changed = await app.call('staff.updateStaff', { id, name: '林小舟' });
    // The mobile number wasn't part of the update, so its presence shows that the answer is the
    // whole record and that other fields are kept.
    expect(changed).toMatchObject({ id, name: '林小舟', mobile: '13800000002' });
    // The server collects changes and sends their events in `setImmediate`, so they can arrive
    // after the answer to the update.
    await heard;
    other.close();
  });

  it("can be created and deleted, and don't exist for later calls", async () => {
    app = await TestApp.connect(server, '13800000001');
    const { id } = await app.call<{ id: string }>('department.createDepartment', { name: '新部门' });
    expect(await app.call('department.getDepartments', { where: { name: '新部门' } })).toEqual({ ids: [id], count: 1 });
    await app.call('department.deleteDepartment', { id });
    // Reading a deleted record gives null, while changing it is an error with the code -1.
    expect(await app.call('department.getDepartment', { id })).toBeNull();
    await expect(app.call('department.updateDepartment', { id, name: 'x' })).rejects.toMatchObject({ code: -1 });
  });

  it('have methods on the server that return pages of records', async () => {
    app = await TestApp.connect(server, '13800000003');
    const { ids } = await app.call<{ ids: string[] }>('department.getDepartments', { where: { name: '华东销售部' } });
    // `model.call` runs a method on one record: it takes the model, the method, the record's id
    // and an array of the method's arguments.
    const call = (method: string, ...args: unknown[]) => app.call('model.call', 'department', method, ids[0], args);
    expect(await call('getStaffNum')).toBe(26);
    expect(await call('getStaffs', { where: { name: { $ilike: '%林%' } }, order: 'nameAsc' })).toMatchObject({
      __class: 'Pager',
      model: 'staff',
      count: 1,
      ids: [server.signIn('13800000002').staffId],
    });
    // JavaScript objects inherit `constructor`, so a plain lookup by name would find a function
    // here. Such names have to be refused like unknown methods.
    await expect(call('constructor')).rejects.toMatchObject({ code: 501 });
  });

  it('of agency users are saved together with their accounts', async () => {
    app = await TestApp.connect(server, '13600000001');
    const values = { name: '阮青', mobile: '13700000001', status: 1, pwd: 'ruan888' };
    const { id } = await app.call<{ id: string }>('agency.createAgencyUser', values);
    await app.call('agency.updateAgencyUser', { id, name: '阮小青', email: 'ruan@agency.example' });
    expect(await app.call('agency.getAgencyUser', { id })).toMatchObject({ __class: 'API.AgencyUser', name: '阮小青' });
    // This number belongs to a sample account. The account read afterwards still has its old
    // number, so the refused update has left it alone.
    const taken = app.call('agency.updateAgencyUser', { id, mobile: '13800000001' });
    await expect(taken).rejects.toMatchObject({ code: -100 });
    const account = await app.call('auth.getAccount', { id });
    expect(account).toMatchObject({ mobile: '13700000001', email: 'ruan@agency.example' });
    expect(account).not.toHaveProperty('pwd');
    // The agency user and the account share one id, and the password given at creation works for
    // signing in.
    expect(await app.call('auth.login', { account: '13700000001', pwd: 'ruan888' })).toMatchObject({ accountId: id });
  });
});

describe('the token service', () => {
  it('returns a token for a signed login, and replaces it before it expires', async () => {
    const { auth, staffId } = server.signIn('13800000002');
    // The person is recognised by the signature in `password` and the staff id in `extra`.
    // `username` only comes back as `name`.
    const request = { username: 'somebody else', password: authString(auth), extra: staffId, type: 'staff' };
    const first = await (await http('POST', 'cloud-auth/login', request)).json();
    expect(first).toMatchObject({ name: 'somebody else', token: expect.any(String) });
    expect(Date.parse(first.refresh_expired_at)).toBeGreaterThan(Date.parse(first.token_expired_at));

    // The time is in whole seconds, as upper-case hexadecimal digits: 1700000000 becomes 6553F100.
    const time = Math.round(Date.now() / 1000)
      .toString(16)
      .toUpperCase();
    const digest = createHash('md5')
      .update(first.token + time + first.refresh_key)
      .digest('hex')
      .toUpperCase();
    // `refresh_sign` is the 32 digits of the digest followed by the 8 digits of the time. The
    // refresh key itself isn't sent, only hashed into the digest.
    const refresh = () => http('POST', 'cloud-auth/token/refresh', { token: first.token, refresh_sign: digest + time });
    const second = await (await refresh()).json();
    expect(second).toMatchObject({ name: 'somebody else', token: expect.not.stringMatching(first.token) });
    // Repeats the same signed request. The first refresh has replaced the token, so the old one
    // can't be used again.
    expect((await refresh()).status).toBe(401);
  });

  it("refuses a forged signature, and another person's staff id", async () => {
    const { auth, staffId } = server.signIn('13800000002');
    const other = server.signIn('13800000003').staffId;
    const forged = authString({ ...auth, token: 'guessed' });
    // Each request is wrong in one point only: the first has a bad signature with the right staff
    // id, the second a good signature with somebody else's.
    for (const request of [
      { password: forged, extra: staffId },
      { password: authString(auth), extra: other },
    ]) {
      const response = await http('POST', 'cloud-auth/login', request);
      expect([response.status, await response.json()]).toEqual([401, { code: 401, message: expect.any(String) }]);
    }
  });
});

describe('the built app', () => {
  const dist = mkdtempSync(join(tmpdir(), 'dist-'));
  let site: LocalServer;

  beforeAll(async () => {
    writeFileSync(join(dist, 'index.html'), '<title>澄帆商旅</title>');
    writeFileSync(join(dist, 'main-ABCD1234.js'), 'start();');
    writeFileSync(join(dist, 'config.json'), '{"name":"本地"}');
    // Lies beside the folder, not in it, yet its path starts with the folder's whole path. A check
    // that only compares the beginnings of paths would serve it.
    writeFileSync(`${dist}-secret.txt`, 'secret');
    site = await startServer({ dist, workshop: true });
  });
  afterAll(async () => {
    await site.close();
    rmSync(dist, { recursive: true });
    rmSync(`${dist}-secret.txt`);
  });

  it('is served with its configuration, and browsers cache only files with a hash in their name', async () => {
    const page = await fetch(site.url);
    expect([page.headers.get('content-type'), await page.text()]).toEqual([
      'text/html; charset=utf-8',
      '<title>澄帆商旅</title>',
    ]);
    // The page keeps its name from build to build, so browsers have to ask for it again. A file
    // with a hash gets a new name when its content changes, so its copy can be kept.
    expect(page.headers.get('cache-control')).toBe('no-cache');
    expect((await fetch(`${site.url}main-ABCD1234.js`)).headers.get('cache-control')).toContain('immutable');
    expect(await (await fetch(`${site.url}config.json`)).json()).toEqual({ name: '本地', workshop: true });
  });

  it('is the only part of the disk that can be read', async () => {
    // The encoded slashes keep `..` inside one path segment, so `fetch` doesn't resolve it and the
    // server has to deal with it after decoding. `%00` becomes a null character, for which Node's
    // file functions throw.
    for (const path of [`..%2F${basename(dist)}-secret.txt`, '%2e%2e%2fetc%2fpasswd', '%00', 'missing.js']) {
      expect((await fetch(site.url + path)).status).toBe(404);
    }
  });
});

describe('the controls', () => {
  const getStaffs = () => app.call('staff.getStaffs', {});

  it('set the answers to calls, and list the calls that have arrived', async () => {
    app = await TestApp.connect(server, '13800000002');
    // Rules with `times: 1` are used up one after the other: the first `getStaffs` gets the error,
    // the second the empty reply, and the third reaches the real data.
    await control(server, 'rules', [
      { match: 'staff.getStaffs', times: 1, error: { code: -500, msg: '系统错误' } },
      { match: 'staff.getStaffs', times: 1, reply: { ids: [], count: 0 } },
      { match: 'model.call staff.getDepartments', reply: [] },
      { match: 'GET /api/v1/orders', status: 502, body: { message: '网关错误' } },
      { match: 'GET /config.json', times: 1, status: 500 },
    ]);
    await expect(getStaffs()).rejects.toEqual({ code: -500, msg: '系统错误' });
    expect(await getStaffs()).toEqual({ ids: [], count: 0 });
    expect(await getStaffs()).toMatchObject({ count: expect.any(Number), ids: expect.arrayContaining([]) });
    expect(await app.call('model.call', 'staff', 'getDepartments', 'any', [])).toEqual([]);
    const orders = await http('GET', 'api/v1/orders');
    expect([orders.status, await orders.json()]).toEqual([502, { message: '网关错误' }]);
    expect([(await http('GET', 'config.json')).status, (await http('GET', 'config.json')).status]).toEqual([500, 200]);

    // Calls answered by a rule are listed too, in order of arrival. Requests to the controls
    // themselves are not.
    const calls = await requestsOf(server)('_control/calls');
    expect(calls.map(({ kind, name }: Record<string, string>) => `${kind} ${name}`)).toEqual([
      'rpc staff.getStaffs',
      'rpc staff.getStaffs',
      'rpc staff.getStaffs',
      'rpc model.call',
      'http GET /api/v1/orders',
      'http GET /config.json',
    ]);
    expect(calls[3].arguments).toEqual(['staff', 'getDepartments', 'any', []]);
  });

  it('delay or drop an answer', async () => {
    app = await TestApp.connect(server, '13800000002');
    await control(server, 'rules', [
      { match: 'staff.getStaff', drop: true },
      { match: 'department.getDepartments', delay: 3_600_000 },
      { match: 'staff.getStaffs', delay: 60 },
    ]);
    // One answer is dropped and the other is an hour away. Neither is awaited alone, because the
    // test would hang.
    const held = [app.call('staff.getStaff', { id: 'x' }), app.call('department.getDepartments', {})];
    // The 60 milliseconds give the held answers time to win the race if they were sent after all.
    // The result also shows that the rule for `staff.getStaff` doesn't catch `staff.getStaffs`.
    expect(await Promise.race([...held, getStaffs().then(() => 'only late')])).toBe('only late');
  });

  // With `true` the update never takes effect, so the old name remains. With `'answer'` the server
  // carries it out and only the reply is lost, so the new name is there.
  it.each([
    ['the call', true, '杭州云岭智能科技有限公司'],
    ['its answer', 'answer', '改名'],
  ])('lose %s every second time, for all kinds of requests', async (_, drop, name) => {
    app = await TestApp.connect(server, '13800000001');
    const { id } = await company();
    // Counting starts here, after the calls of `company()`. Request 1 is skipped, then 2, 4 and 6
    // are lost while 3, 5 and 7 pass. Socket calls and HTTP requests share the count, so an extra
    // request in this test would shift which ones are lost.
    await control(server, 'rules', [{ match: '*', skip: 1, every: 2, drop }]);
    const passing = () => app.call('company.getCompany', { id });
    await passing();
    const lost = [app.call('company.updateCompany', { id, name: '改名' })];
    expect(await passing()).toMatchObject({ name });
    lost.push(http('GET', 'maps/search'));
    // The rule loses every second call. Wait until the HTTP request has arrived, so that it is lost and not the next
    // call.
    await vi.waitFor(async () => expect((await requestsOf(server)('_control/calls')).at(-1).kind).toBe('http'));
    await passing();
    // This call waits for the module `staff`, which never arrives.
    lost.push(getStaffs());
    // Request 7 passes and ends the race while the lost ones are still pending. A lost request
    // that failed instead of staying silent would reject the race.
    await expect(Promise.race([...lost, passing()])).resolves.toHaveProperty('name', name);
  });

  it('send events and close connections', async () => {
    app = await TestApp.connect(server, '13800000002');
    const heard = app.event('budget:ready');
    await getStaffs();
    await control(server, 'emit', { event: 'budget:ready', arguments: [{ id: 'a1' }, 2] });
    expect(await heard).toEqual([{ id: 'a1' }, 2]);

    // Taken before the command, so that the closing can't happen unnoticed.
    const closed = app.closed();
    await control(server, 'disconnect');
    await closed;
  });

  it('restore the sample data', async () => {
    app = await TestApp.connect(server, '13800000001');
    await app.call('company.updateCompany', { id: (await company()).id, name: '改名' });
    await reset(server);
    // The reset has also made the server forget this app's login, so the name can only be read
    // over a new connection.
    app.close();
    app = await TestApp.connect(server, '13800000001');
    expect((await company()).name).toBe('杭州云岭智能科技有限公司');
  });

  // Picks the oldest company, so a changed name doesn't affect which one is found. The list
  // returns only ids, so the record takes a second call.
  async function company(): Promise<{ id: string; name: string }> {
    const { ids } = await app.call<{ ids: string[] }>('company.listCompany', { order: 'createdAt', limit: 1 });
    return app.call('company.getCompany', { id: ids[0] });
  }
});
