/*
 * Tests which login requests `AutomaticLogins` sends for given cookies and URLs, and whether
 * `finish` then runs. Calls to the server modules are recorded in `calls` and answered with the
 * same login, so the tests can compare names, arguments and order.
 */
import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { API } from '@api/rpc/client';
import { settings } from '@settings';
import { NEVER } from 'rxjs';
import { AutomaticLogins } from './automatic-logins';

describe('AutomaticLogins', () => {
  const login = { accountId: 'a1', tokenId: '0f', token: 'secret' };
  const finish = vi.fn();
  let calls: unknown[];

  beforeEach(() => {
    finish.mockReset();
    calls = [];
    const call = (name: string) => async (argument: unknown) => (calls.push([name, argument]), login);
    // The proxy offers a method for any name, so a test also notices requests that it doesn't
    // expect.
    vi.spyOn(API, 'module').mockReturnValue(new Proxy({}, { get: (_, name: string) => call(name) }) as never);
    // Requests through `HttpClient` never get an answer. The Work WeChat login that a `code` also
    // starts therefore stays pending and can't call `finish`.
    TestBed.configureTestingModule({ providers: [{ provide: HttpClient, useValue: { request: () => NEVER } }] });
  });
  // The address, the settings and `window` outlive a test and would otherwise select login methods
  // in the next one.
  afterEach(() => {
    vi.restoreAllMocks();
    history.replaceState(null, '', location.pathname);
    settings.wangXinCompanyCookies = [];
    delete window.ddtalk;
  });

  it('sends the company that the cookies of the office portal name', async () => {
    settings.wangXinCompanyCookies = ['org', 'absent', 'unit'];
    // `organisation` must not be taken for `org`, and values that contain `=` must arrive whole.
    for (const cookie of ['unit=u=1', 'organisation=other', 'org=o', 'LtpaToken=Zm9v==']) document.cookie = cookie;
    await TestBed.inject(AutomaticLogins).oauthLogin(finish);
    document.cookie = 'LtpaToken=; max-age=0';
    // The order comes from the settings, not from the cookies, and `absent` is left out because it
    // has no cookie.
    expect(calls).toEqual([['loginByWangXin', { token: 'Zm9v==', companyId: 'org=o; unit=u=1' }]]);
    expect(finish).toHaveBeenCalledExactlyOnceWith(login, undefined);
  });

  it("does not try the travel agent's link after DingTalk has refused", async () => {
    const requestAuthCode = ({ onFail }: { onFail(error: Error): void }) => onFail(new Error('refused'));
    Object.assign(window, { ddtalk: {}, dd: { runtime: { permission: { requestAuthCode } } } });
    // Reports an appended script as loaded at once, without fetching it.
    vi.spyOn(document.head, 'append').mockImplementation(
      (script) => void (script as HTMLScriptElement).dispatchEvent(new Event('load')),
    );
    history.replaceState(null, '', '?corpid=ding1&usrId=13800000002');
    await expect(TestBed.inject(AutomaticLogins).oauthLogin(finish)).rejects.toThrow('refused');
    expect(calls).toEqual([]);
  });

  it('stays on the login page if the public account names an unknown page', async () => {
    // The state 123 selects the public account, but the fragment isn't in its menu. The request is
    // still sent, and only `finish` is skipped.
    history.replaceState(null, '', '?code=c1&state=123#/trip/other');
    await TestBed.inject(AutomaticLogins).oauthLogin(finish);
    expect(calls).toEqual([['authWeChatLogin', { code: 'c1' }]]);
    expect(finish).not.toHaveBeenCalled();
  });
});
