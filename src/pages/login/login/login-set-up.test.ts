import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiInitService } from '@api/api-init.service';
import { ERR } from '@api/errors';
import { APIClient } from '@api/rpc/api-client';
import { API, getSession } from '@api/rpc/client';
import { ChengfanTokenService } from '@api/token/token.service';
import { TokenStaticService } from '@api/token/token-static.service';
import { Navigation, Overlays, type ToastOptions } from '@app/navigation';
import { RegisterBookingService } from '@app/packages/register-booking.service';
import { CommonDataService } from '@app/services/common-data.service';
import { LoginPrompt } from '@app/services/login-prompt';
import { ModelsService } from '@models/models.service';
import { tabIndexPage } from '@pages/home/pages';
import { createPage } from '@pages/trip/application/pages';
import { tripListPage } from '@pages/trip/list/pages';
import { EventBus, topic } from '@shared/event-bus';
import { changePwdPage, loginPage, resetPwdPage } from '../pages';
import { type LoginContext, LoginSetUp } from './login-set-up';

const login = { accountId: 'a1', tokenId: '0f-1e', token: 'secret', unknown: 1 };

/** The opened pages, toasts and published events, in order. */
let events: unknown[];
let answers: Record<string, (argument: never) => unknown>;
let stack: { pages: object[]; push: unknown; setRoot: unknown; popTo: unknown; remove: unknown };
const getToken = vi.fn();

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  location.hash = '';
  events = [];
  answers = {
    getStaffsByAccountId: () => [
      { id: 's1', companyId: 'forbidding' },
      { id: 's2', companyId: 'gone' },
      { id: 's3', companyId: 'unasked', company: { allowLogin: 1 } },
      { id: 's4', companyId: 'allowing' },
    ],
    setCurrentStaffId: ({ staffId }: { staffId: string }) => ({ id: staffId }),
  };
  getToken.mockReset().mockResolvedValue({ token: 't' });
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(APIClient.prototype, 'require').mockImplementation((_, loaded) => (loaded?.(null, {} as never), undefined));
  vi.spyOn(API, 'reload_all_modules').mockResolvedValue();
  const operations = new Proxy({}, { get: (_, name: string) => async (argument: never) => answers[name](argument) });
  vi.spyOn(API, 'module').mockReturnValue(operations as never);

  const open = (how: string) => async (page: { name: string }, params?: unknown) => (
    events.push([how, page.name, params]),
    true
  );
  const back = async (index: number) => (events.push(['back', index]), true);
  const remove = async (...range: number[]) => (events.push(['without', ...range]), true);
  stack = { pages: [{ handle: loginPage }], push: open('push'), setRoot: open('root'), popTo: back, remove };
  const companies = { forbidding: { allowLogin: 0 }, allowing: { allowLogin: 1 }, gone: null };
  const toast = ({ message, cssClass }: ToastOptions) => events.push(`${message} ${cssClass}`);
  TestBed.configureTestingModule({
    providers: [
      { provide: Navigation, useValue: { rootStack: stack } },
      { provide: Overlays, useValue: { toast } },
      { provide: RegisterBookingService, useValue: { registerConfig: async () => {} } },
      { provide: CommonDataService, useValue: { getTokenByUserInfo: getToken } },
      {
        provide: ModelsService,
        useValue: { company: { get: async (id: keyof typeof companies) => companies[id] } },
      },
    ],
  });
  for (const name of ['login:successed', 'menu:canuse', 'user:changed']) {
    TestBed.inject(EventBus).subscribe(topic(name), () => events.push(name), TestBed.inject(DestroyRef));
  }
});
afterEach(() => vi.restoreAllMocks());

const setUp = (context: Partial<LoginContext> = {}, answer: object | null = login) =>
  TestBed.inject(LoginSetUp).saveAndGoBackUrl(answer as never, { userName: 'wang', ...context });

const home = [['root', 'TabIndexPage', undefined], 'login:successed', 'menu:canuse', 'user:changed'];
const tripList = { handle: tripListPage, params: { isTripPlanList: 1 } };
const backToList = ['root', 'TripListPage', { isTripPlanList: 1 }];

it('stores the login, signs the connection with it, and gets a token for the current staff record', async () => {
  TestBed.inject(ApiInitService).needLogin = true;
  TestBed.inject(ChengfanTokenService);
  const held = TestBed.inject(TokenStaticService);
  held.token = 'of the login before';
  TestBed.inject(LoginPrompt).isFirst = false;
  vi.mocked(API.reload_all_modules).mockImplementation(async () => {
    events.push(['signed', JSON.parse(localStorage.getItem('auth_data')!), held.token]);
  });
  await setUp();
  expect(events).toEqual([['signed', login, ''], ...home]);
  expect([TestBed.inject(ApiInitService).needLogin, TestBed.inject(LoginPrompt).isFirst]).toEqual([false, true]);
  expect([localStorage.getItem('CF_CURRENT_STAFF_ID'), getSession().staffId]).toEqual(['s3', 's3']);
  const credentials = { username: 'wang', password: expect.stringMatching(/^[\w~-]+$/), extra: 's3', type: 'staff' };
  expect(getToken).toHaveBeenCalledExactlyOnceWith(credentials);
});

it.each([
  ['the one of the last visit', 's4', 's4'],
  ['the first that may be used, when the last one may not', 's1', 's3'],
])('acts as %s', async (_, stored, expected) => {
  localStorage.setItem('CF_CURRENT_STAFF_ID', stored);
  await setUp();
  expect(localStorage.getItem('CF_CURRENT_STAFF_ID')).toBe(expected);
});

describe('leads', () => {
  it.each<[string, Partial<LoginContext>, object[], unknown[]]>([
    [
      'back to the page below as it is, for the same person',
      { formerAccountId: 'a1' },
      [tripList],
      [['back', 0], 'login:successed'],
    ],
    [
      'back to the page below, where nobody was signed in',
      {},
      [tripList],
      [backToList, 'login:successed', 'user:changed'],
    ],
    ['somebody else to the start', { formerAccountId: 'a2' }, [tripList], [['without', 0, 1], ...home]],
    ['to the start from the pages of a login', { formerAccountId: 'a1' }, [tripList, { handle: resetPwdPage }], home],
    ['to the start without a page below', { formerAccountId: 'a1' }, [], home],
    [
      'to a page that was asked for, above the start',
      { target: { component: createPage } },
      [],
      [...home, ['push', 'CreatePage', undefined]],
    ],
  ])('%s', async (_, context, below, expected) => {
    stack.pages = [...below, { handle: loginPage }];
    // These keys remain in the browser after the servers have refused a login.
    localStorage['data_owner'] = sessionStorage['tab_owner'] = JSON.stringify({ accountId: context.formerAccountId });
    sessionStorage['cur_staff'] = '{}';
    TestBed.inject(ApiInitService).hasAccepted = true;
    await setUp(context);
    expect(events).toEqual(expected);
  });

  it('to the start when the app was opened at an address of the login', async () => {
    location.hash = '#/login/company-register';
    stack.pages = [tripList, { handle: loginPage }];
    await setUp({ formerAccountId: 'a1' });
    expect(events).toEqual(home);
  });

  it('a new user to the change of the first password, and no further', async () => {
    await setUp({}, { ...login, is_need_change_pwd: true });
    expect(events).toEqual([['push', changePwdPage.name, undefined]]);
    expect(getToken).not.toHaveBeenCalled();
  });

  it('to the page of a link that comes while the login page makes room', async () => {
    const { setRoot } = stack as { setRoot: (page: object) => Promise<boolean> };
    stack.setRoot = (page: object) => {
      TestBed.inject(LoginPrompt).link = '/trip/create';
      return setRoot(page);
    };
    await setUp();
    expect(events).toEqual([...home, ['push', 'CreatePage', {}]]);
    expect(TestBed.inject(LoginPrompt).link).toBeUndefined();
  });

  it.each([
    ['their own person', 'a1', [...home, ['push', 'CreatePage', {}]]],
    ['nobody else', 'a2', home],
  ])('to a page that a first password did not open, %s', async (_, accountId, expected) => {
    localStorage['auth_data'] = JSON.stringify({ ...login, is_need_change_pwd: true });
    TestBed.inject(LoginPrompt).link = '/trip/create';
    localStorage.clear();
    await setUp({}, { ...login, accountId });
    expect(events).toEqual(expected);
  });

  it('to the start when the page below can not be shown', async () => {
    stack.pages = [tripList, { handle: loginPage }];
    stack.setRoot = async ({ name }: { name: string }) => name === tabIndexPage.name;
    await setUp();
    expect(events).toEqual(['login:successed', 'user:changed', 'login:successed', 'menu:canuse', 'user:changed']);
  });
});

it.each([
  ['goes on where the answer is lost that could change nothing', 's3', true],
  ['stops where nobody knows whom the server takes the user for', 's4', false],
])('%s', async (_, staffId, goesOn) => {
  getSession().staffId = staffId;
  answers['setCurrentStaffId'] = () => Promise.reject(ERR.SYSTEM_ERROR());
  await setUp();
  expect(events.includes('login:successed')).toBe(goesOn);
});

describe('says why it stops', () => {
  const refuse = (reason: unknown) => () => Promise.reject(reason);
  it.each<[string, () => void, string]>([
    [
      'when a module can not be loaded',
      () =>
        vi.mocked(APIClient.prototype.require).mockImplementation((_, loaded) => (loaded?.(new Error()), undefined)),
      '模块加载错误，请重试 waring toastText',
    ],
    [
      'when the staff records can not be had',
      () => (answers['getStaffsByAccountId'] = refuse(new Error())),
      'getStaffsByAccountId error waring toastText',
    ],
    [
      'when the server refuses the staff record',
      () => (answers['setCurrentStaffId'] = refuse({ code: -1, msg: '数据不存在' })),
      '数据不存在 waring toastText',
    ],
    [
      'when the server does not switch to the staff record',
      () => (answers['setCurrentStaffId'] = () => null),
      '登录失败，请重试 waring toastText',
    ],
    ['when there is no token', () => getToken.mockRejectedValue({ code: 401, message: '无权限' }), '无权限 toastText'],
  ])('%s', async (_, prepare, message) => {
    prepare();
    await setUp();
    expect(events).toEqual([message]);
    expect(localStorage.getItem('auth_data')).toBeTruthy();
  });

  it('and signs out again who may not use any company, but keeps what they were at', async () => {
    answers['getStaffsByAccountId'] = () => [{ id: 's1', companyId: 'forbidding' }];
    localStorage['data_owner'] = JSON.stringify({ accountId: 'a1' });
    localStorage['trip'] = '{}';
    await setUp();
    expect(localStorage['trip']).toBe('{}');
    expect(events).toEqual(['您所在的企业不允许登录，请联系企业管理员 waring toastText']);
    expect(localStorage.getItem('auth_data')).toBeNull();
    expect(API.reload_all_modules).toHaveBeenCalledTimes(2);
  });
});

it.each([[null], [{ accountId: 'a1', tokenId: '0f' }]])(
  'leaves everything as it is after the answer %j',
  async (answer) => {
    localStorage.setItem('auth_data', 'former');
    await setUp({}, answer);
    expect([events, localStorage.getItem('auth_data')]).toEqual([[], 'former']);
  },
);
