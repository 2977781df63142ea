/*
 * Tests the login page by setting its fields and calling its methods directly. The RPC client,
 * navigation, automatic logins and the steps after an accepted login are replaced by mocks, so
 * each test decides when the server answers, and with what. Time is faked too, because the page's
 * lock of 5 seconds and its warning after a minute depend on timers. Every test starts with empty
 * storage and a new page; those that need an automatic login call `ngOnInit()` themselves.
 */
import { TestBed } from '@angular/core/testing';
import { ApiInitService } from '@api/api-init.service';
import { API } from '@api/rpc/client';
import { Navigation, Overlays, PageStack, type ToastOptions } from '@app/navigation';
import { RegisterBookingService } from '@app/packages/register-booking.service';
import { AutomaticLogins } from '@app/services/messaging/automatic-logins';
import { settings } from '@settings';
import { LoginSetUp } from './login-set-up';
import { LoginPage } from './login.page';

/**
 * Complete enough for the page to accept it. An answer with only an `accountId` counts as a failed
 * login, as a test below shows.
 */
const answer = { accountId: 'a1', tokenId: '0f', token: 'secret' };

describe('LoginPage', () => {
  const login = vi.fn();
  const finish = vi.fn();
  const push = vi.fn();
  // Resolves without calling the callback it receives. Tests take that callback from the recorded
  // calls and run it when the automatic login is to be answered.
  const oauthLogin = vi.fn<AutomaticLogins['oauthLogin']>(async () => {});
  let messages: string[];
  let page: LoginPage;

  beforeEach(() => {
    vi.useFakeTimers();
    for (const mock of [login, finish, push]) mock.mockReset();
    // Must come before the page is created, because its constructor fills in the last user name
    // from storage.
    localStorage.clear();
    messages = [];
    vi.spyOn(API, 'module').mockReturnValue({ login } as never);
    // Joins text and classes, so one comparison covers both. The page passes `waring` for a failed
    // login and `loginToast` for an empty field.
    const toast = ({ message, cssClass }: ToastOptions) => messages.push(`${message} ${cssClass}`);
    TestBed.configureTestingModule({
      providers: [
        { provide: PageStack, useValue: { push, pages: [] } },
        { provide: Navigation, useValue: {} },
        { provide: Overlays, useValue: { toast } },
        { provide: RegisterBookingService, useValue: { registerConfig: async () => {} } },
        { provide: AutomaticLogins, useValue: { oauthLogin } },
        { provide: LoginSetUp, useValue: { saveAndGoBackUrl: finish } },
      ],
    });
    page = TestBed.createComponent(LoginPage).componentInstance;
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
    // `settings` is shared by all tests and isn't renewed with the `TestBed`, so a name set in one
    // test would reach the next.
    settings.environmentSwitch.userName = '';
  });

  // The promise settles when the whole login has ended. Tests in which an answer never comes must
  // not await it.
  function submit(userName: string, password: string) {
    Object.assign(page, { userName, password });
    return page.showValue();
  }

  it('sends what was typed without the blanks around it, and remembers the name', async () => {
    login.mockResolvedValue(answer);
    // Two blanks pass the page's check for a missing password, which runs before any trimming. The
    // page trims only the name itself; the password becomes '' on its way to the API.
    await submit(' li@a.cn ', '  ');
    expect(login).toHaveBeenCalledExactlyOnceWith({ account: 'li@a.cn', pwd: '' });
    expect([page.userName, localStorage.getItem('last_login_user')]).toEqual(['li@a.cn', '"li@a.cn"']);
    expect(finish).toHaveBeenCalledExactlyOnceWith(answer, expect.objectContaining({ userName: 'li@a.cn' }));
  });

  it('takes the next login 5 seconds after the last, whatever became of that', async () => {
    login.mockRejectedValueOnce({ code: -21, msg: '账号或密码不正确' });
    await submit('li', 'wrong');
    expect(messages).toEqual(['账号或密码不正确 waring toastText']);
    // The clock hasn't moved since the first tap, so the lock still holds and this tap sends
    // nothing, although the first login has already failed.
    await submit('li', 'right');
    expect(login).toHaveBeenCalledOnce();

    vi.advanceTimersByTime(5000);
    login.mockReturnValue(new Promise(() => {}));
    void submit('li', 'right');
    vi.advanceTimersByTime(5000);
    // The second login is still unanswered, but 5 seconds have passed and no login is stored, so
    // this tap sends the third request.
    void submit('li', 'right');
    expect(login).toHaveBeenCalledTimes(3);
  });

  it('says after a minute that there is no answer, and takes one that comes later', async () => {
    let reply!: (login: object) => void;
    login.mockReturnValue(new Promise((resolve) => (reply = resolve)));
    const submitted = submit('li', 'abc123');
    vi.advanceTimersByTime(60_000);
    expect(messages).toEqual(['连接超时，请重新登录 waring toastText']);
    reply(answer);
    await submitted;
    expect(finish).toHaveBeenCalledOnce();

    // The mock returns the same promise, by now resolved, so this login succeeds at once. It must
    // also cancel its own warning: after another minute, there is still just the one message.
    await submit('li', 'abc123');
    vi.advanceTimersByTime(60_000);
    expect(messages).toHaveLength(1);
  });

  it('says the same when what follows the login gets no answer', async () => {
    login.mockResolvedValue(answer);
    finish.mockReturnValue(new Promise(() => {}));
    void submit('li', 'abc123');
    // The async variant lets promises settle while the clock moves, so the login is answered first
    // and the page is really waiting for `finish` when the minute ends.
    await vi.advanceTimersByTimeAsync(60_000);
    expect(messages).toEqual(['连接超时，请重新登录 waring toastText']);
  });

  it('signs in whom the user types, though a first try fails and an automatic login is answered meanwhile', async () => {
    page.ngOnInit();
    // `ngOnInit()` first looks for an interrupted login, so the call comes a little later. With
    // fake timers, `vi.waitFor` moves the clock itself.
    await vi.waitFor(() => expect(oauthLogin).toHaveBeenCalled());
    const [[finishAutomatic]] = oauthLogin.mock.calls;
    let refuse!: (reason: object) => void;
    login.mockReturnValueOnce(new Promise((_, reject) => (refuse = reject)));
    const first = submit('li', 'abc');
    vi.advanceTimersByTime(5000);
    let reply!: (login: object) => void;
    login.mockReturnValue(new Promise((resolve) => (reply = resolve)));
    const submitted = submit('li', 'abc123');
    // Two logins run here, so `typed` drops from 2 to 1. With a mere flag, the end of the first
    // would let the automatic login through while the second still waits.
    refuse({ code: -21, msg: '账号或密码不正确' });
    await first;
    await finishAutomatic({ ...answer, accountId: 'somebody else' });
    expect(finish).not.toHaveBeenCalled();
    reply(answer);
    await submitted;
    expect(finish).toHaveBeenCalledExactlyOnceWith(answer, expect.anything());
  });

  it.each([
    ['signs in the same person automatically after a lost login', false, 1],
    ['does not, once they have gone back from the login page', true, 0],
  ])('%s', async (_, hasGoneBack, times) => {
    // Must be set before the page is created, because the page reads it just once, into `isInUse`.
    TestBed.inject(ApiInitService).hasAccepted = true;
    // Makes a1 the former account. `answer` has the same id, so in the second case only the
    // destroyed page can be the reason for ignoring it.
    localStorage['data_owner'] = JSON.stringify({ accountId: 'a1' });
    const opened = TestBed.createComponent(LoginPage);
    oauthLogin.mockClear();
    opened.componentInstance.ngOnInit();
    await vi.waitFor(() => expect(oauthLogin).toHaveBeenCalled());
    if (hasGoneBack) opened.destroy();
    await oauthLogin.mock.calls[0][0](answer);
    expect(finish).toHaveBeenCalledTimes(times);
  });

  it('takes an answer without a login for a failure', async () => {
    login.mockResolvedValue({ accountId: 'a1' });
    await submit('li', 'abc123');
    expect(messages).toEqual(['登录失败，请重试 waring toastText']);
    expect([finish.mock.calls, localStorage.getItem('last_login_user')]).toEqual([[], null]);
  });

  it('opens the environment switch for the name that is set, and never for an empty one', async () => {
    await submit('', 'abc123');
    expect(messages).toEqual(['请输入用户名 loginToast toastText']);
    settings.environmentSwitch.userName = 'switch';
    // The name is compared before the check for a missing password, so the switch opens without
    // one.
    await submit('switch', '');
    expect(push).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ name: 'SwitchConfigPage' }));
    expect(login).not.toHaveBeenCalled();
  });
});
