/*
 * Tests how the frame for signed-in users reacts to topics on the event bus: lost logins, changed
 * users, rewards and feedback. `open()` creates the component without rendering it, on top of a
 * fake page stack whose content is the shared array `pages`. The tests then publish topics by name
 * and compare `pages`, the stored staff record or the calls of the mocks. The event bus, the login
 * prompt and the current login are the real ones, so their state takes part in the results.
 */
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiInitService } from '@api/api-init.service';
import { Staff } from '@models/staff/staff';
import { tabIndexPage } from '@pages/home/pages';
import { companyRegisterPage, loginPage } from '@pages/login/pages';
import { CurrentLogin } from '@shared/current-login';
import { EventBus, topic } from '@shared/event-bus';
import { type AnyPageHandle, Address, Navigation, Overlays } from '../navigation';
import { RegisterBookingService } from '../packages/register-booking.service';
import { ActivityService } from '../services/activity.service';
import { CommonDataService } from '../services/common-data.service';
import { LoginPrompt } from '../services/login-prompt';
import { PushService } from '../services/push.service';
import { NeedAuthComponent } from './need-auth.component';

/**
 * The fake root stack from bottom to top. Tests also change it directly, for example to close a
 * page.
 */
let pages: AnyPageHandle[];
let staff: (name: string) => Staff;
const getToken = vi.fn();
const running = vi.fn();
const overlays = { preload: vi.fn(), alert: vi.fn(), modal: vi.fn(), closeAll: vi.fn(), toast: vi.fn() };

/**
 * Without a stored record, 'null' is parsed to null, so the name is undefined.
 */
const storedStaff = () => JSON.parse(sessionStorage.getItem('cur_staff') ?? 'null')?.name;
const publish = (name: string, data?: unknown) => TestBed.inject(EventBus).publish(topic<unknown>(name), data);

/**
 * Call this after mocking `Staff.getCurrent()` and changing the storage, because the constructor
 * already opens the first page and loads the user.
 */
function open(): NeedAuthComponent {
  pages = [];
  const rootStack = {
    // Getters are needed because `pages` is replaced by a new array in `start` and in some tests.
    // A plain property would keep the old one.
    get pages() {
      return pages.map((handle) => ({ handle }));
    },
    // Undefined while the stack is empty, so the component takes itself for the outermost frame
    // and opens the first page.
    get top() {
      return pages.length ? { handle: pages.at(-1) } : undefined;
    },
    push: async (page: AnyPageHandle) => !!pages.push(page),
  };
  // Ignores the routes and opens the usual first pages at once, as if the address named no page.
  const start = async (_: unknown, first: { page: AnyPageHandle }[]) => (pages = first.map(({ page }) => page));
  TestBed.configureTestingModule({
    providers: [
      { provide: Navigation, useValue: { rootStack, onWillEnter: () => () => {} } },
      { provide: Address, useValue: { start } },
      { provide: Overlays, useValue: overlays },
      { provide: RegisterBookingService, useValue: { registerConfig: vi.fn() } },
      { provide: CommonDataService, useValue: { getToken } },
      { provide: ActivityService, useValue: { running } },
      { provide: PushService, useValue: { initJPush: vi.fn() } },
      { provide: DestroyRef, useValue: { onDestroy: vi.fn() } },
    ],
  });
  return TestBed.runInInjectionContext(() => new NeedAuthComponent());
}

beforeEach(() => {
  sessionStorage.clear();
  // With this login, the app starts on the tabs alone. Tests about visitors clear the storage
  // again before `open()`.
  localStorage.setItem('auth_data', '{"accountId":"a1","tokenId":"t1","token":"x"}');
  localStorage.setItem('CF_CURRENT_STAFF_ID', 's1');
  // A reset also removes the resolved value of `running`, so the next line sets it again.
  for (const mock of [getToken, running, ...Object.values(overlays)]) mock.mockReset();
  running.mockResolvedValue(undefined);
  staff = (name) => ({ name }) as unknown as Staff;
});
afterEach(() => vi.restoreAllMocks());

// Both topics arrive while `isFirst` is true. The first call of `toLogin()` sets it to false
// before it opens the page, so the second call returns early.
it('opens the login page only once after a lost login, until the next login', async () => {
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue(undefined);
  open();
  publish('login:failed');
  publish('login:failed');
  await vi.waitFor(() => expect(pages).toEqual([tabIndexPage, loginPage]));
  // Without a login, the app must not request a token: a refusal would disturb the user, who is typing a password.
  expect(getToken).not.toHaveBeenCalled();

  pages.pop();
  publish('login:failed');
  // `toLogin()` waits for the first page, which is already open, so give it a turn before checking
  // that nothing was added.
  await Promise.resolve();
  expect(pages).toEqual([tabIndexPage]);
  TestBed.inject(LoginPrompt).isFirst = true;
  publish('login:failed');
  await vi.waitFor(() => expect(pages).toEqual([tabIndexPage, loginPage]));
});

it.each([
  ['stays closed', false, [tabIndexPage]],
  ['opens again', true, [tabIndexPage, loginPage]],
])('after a tap on 重新加载, the closed login page %s if needLogin is %s', async (_, needLogin, expected) => {
  // A login is stored, so `isSignedIn()` gives no reason to open the login page, and `needLogin`
  // alone decides.
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue(undefined);
  open();
  TestBed.inject(LoginPrompt).isFirst = false;
  TestBed.inject(ApiInitService).needLogin = needLogin;
  publish('load:retried');
  // Lets all pending promise steps finish. `vi.waitFor()` would succeed too early in the case
  // where no page may open.
  await new Promise((resolve) => setTimeout(resolve));
  expect(pages).toEqual(expected);
});

it('says that the login was lost, unless all companies have refused the user', async () => {
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue(undefined);
  open();
  const login = TestBed.inject(CurrentLogin);
  // The toast needs an earlier accepted login and a last account that was not turned away. The two
  // halves of this test differ only in the last condition.
  TestBed.inject(ApiInitService).hasAccepted = true;
  const goBack = async () => {
    // Takes the login page off the stack, because `toLogin()` does nothing while it finds one
    // there.
    pages = [tabIndexPage];
    TestBed.inject(LoginPrompt).open();
    await vi.waitFor(() => expect(pages).toEqual([tabIndexPage, loginPage]));
  };
  login.begin({ accountId: 'a2' });
  login.turnAway();
  await goBack();
  expect(overlays.toast).not.toHaveBeenCalled();

  login.begin({ accountId: 'a2' });
  login.lose();
  await goBack();
  expect(overlays.toast).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ message: '登录已失效，请重新登录' }),
  );
});

it('leaves the registration open, because the login page is already below it', async () => {
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue(undefined);
  localStorage.clear();
  open();
  pages.push(companyRegisterPage);
  publish('login:failed');
  await new Promise((resolve) => setTimeout(resolve));
  expect(pages).toEqual([tabIndexPage, loginPage, companyRegisterPage]);
  // `toLogin()` would close all overlays before opening a page, so this shows that it returned
  // early.
  expect(overlays.closeAll).not.toHaveBeenCalled();
});

it('starts on the login page without a login', () => {
  localStorage.clear();
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue(undefined);
  open();
  publish('login:failed');
  // No waiting is needed: unless the address leads to the trial pages, `openFirstPage()` reaches
  // `start` synchronously.
  expect(pages).toEqual([tabIndexPage, loginPage]);
});

it('shows the new user, even if the answer for the former one comes later', async () => {
  // Collects the resolvers in the order of the calls: `answers[0]` belongs to the constructor's
  // request, `answers[1]` to the one after `user:changed`.
  const answers: ((staff: Staff) => void)[] = [];
  vi.spyOn(Staff, 'getCurrent').mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const frame = open();
  publish('user:changed');
  answers[1](staff('李芳'));
  await vi.waitFor(() => expect(storedStaff()).toBe('李芳'));
  answers[0](staff('王伟'));
  // Only the newest request goes on to `getActive()`, so the late answer for 王伟 adds no second
  // call.
  await vi.waitFor(() => expect(running).toHaveBeenCalledTimes(1));
  expect([storedStaff(), frame.currentStaff?.name, pages]).toEqual(['李芳', '李芳', [tabIndexPage]]);
});

it('shows a reward until the user closes it, and thanks for feedback for a second', () => {
  // Install the fake clock before the topic is published, or the timer in `thank()` would run in
  // real time.
  vi.useFakeTimers();
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue(undefined);
  const frame = open();
  publish('getActivityCoins:success', { coins: '20.50', remark: '绿色出行' });
  // The part after the decimal point is cut off, not rounded: '20.50' becomes '20'.
  expect([frame.hasCoins, frame.activeDate]).toEqual([true, { coins: '20', remark: '绿色出行' }]);
  frame.closeActiveBox();
  expect(frame.hasCoins).toBe(false);

  publish('submitSuccess');
  vi.advanceTimersByTime(999);
  expect(frame.isSubmitSuccess).toBe(true);
  vi.advanceTimersByTime(1);
  expect(frame.isSubmitSuccess).toBe(false);
  vi.useRealTimers();
});
