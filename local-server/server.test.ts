import { startServer, type LocalServer } from './server';
import { signature, TestApp, type LoginRecord, type Root } from './testing/test-app';

let server: LocalServer;
let app: TestApp;

beforeAll(async () => (server = await startServer()));
afterAll(() => server.close());
beforeEach(() => control('POST', 'reset'));
afterEach(() => app?.close());

const control = async (method: string, name: string, body?: unknown) => {
  const response = await http(method, `_control/${name}`, body);
  return response.json();
};

const http = (method: string, path: string, body?: unknown, headers: Record<string, string> = {}) =>
  fetch(server.url + path, {
    method,
    body: body === undefined ? undefined : JSON.stringify(body),
    headers: { 'content-type': 'application/json', ...headers },
  });

describe('signing in', () => {
  it('takes a mobile number and its password, and gives a login that signs the next connection', async () => {
    app = await TestApp.connect(server);
    const login = await app.call<LoginRecord>('auth.login', { account: '13800000002', pwd: 'abc123' });
    const authenticate = (request: object) =>
      new Promise<Root>((done) => app.root.authenticate(request, (_, root) => done(root as unknown as Root)));

    const { authenticated } = await authenticate({ ...signature(login), staffId: null });
    expect(authenticated).toEqual({ accountId: login.accountId, staffId: expect.any(String) });
    const forged = await authenticate({ ...signature({ ...login, token: 'guessed' }), staffId: null });
    expect(forged.authenticated).toBe(false);
  });

  it.each([
    ['a wrong password', { account: '13800000002', pwd: 'abc124' }, -21],
    ['somebody unknown', { account: '13811111111', pwd: 'abc123' }, -21],
    ['an e-mail address that is not activated', { account: 'he.xinyue@yunling.example', pwd: 'abc123' }, -38],
  ])('refuses %s', async (_, request, code) => {
    app = await TestApp.connect(server);
    await expect(app.call('auth.login', request)).rejects.toMatchObject({ code });
  });

  it('lets a person act only for the companies that they belong to and that allow it', async () => {
    app = await TestApp.connect(server, '13800000001');
    const mine = await app.call<{ id: string; companyId: string }[]>('staff.getStaffsByAccountId');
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
    const { staffId } = server.signIn('13800000002');
    expect(await app.call('auth.setCurrentStaffId', { staffId })).toBeNull();
  });
});

describe('without a login', () => {
  it('gives out the modules that signing in needs, and refuses the rest', async () => {
    app = await TestApp.connect(server);
    expect(await app.call('checkcode.getMsgCheckCode', { mobile: '13800000002' })).toHaveProperty('ticket');
    await expect(app.call('staff.getStaffs', {})).rejects.toEqual({ code: -24, msg: '登录已失效' });
    await expect(app.call('auth.getAccounts', {})).rejects.toMatchObject({ code: -24 });
  });

  it('refuses an app whose login the server has forgotten', async () => {
    app = await TestApp.connect(server, '13800000002');
    await app.call('staff.getStaffs', {});
    await control('POST', 'reset');
    await expect(app.call('staff.getStaffs', {})).rejects.toMatchObject({ code: -24 });
  });
});
