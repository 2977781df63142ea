/*
 * Checks which stored logins let a page open. The login and the staff id come from `localStorage`,
 * the servers' refusal from `ApiInitService`. In this setup, a page that may not open publishes
 * `loginFailed` exactly once.
 */
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiInitService } from '@api/api-init.service';
import { Overlays } from '@app/navigation';
import { EventBus } from '@shared/event-bus';
import { loginFailed } from '@shared/login-topics';
import { PageBase } from './page-base';

/**
 * `PageBase` is abstract, so the test needs a subclass.
 */
class PersonalPage extends PageBase {}

const complete = { accountId: 'a1', tokenId: 't1', token: 'x' };

// The columns after the name are `auth_data`, the staff id, `needLogin` and whether the page
// opens.
it.each([
  ['a complete login', JSON.stringify(complete), 's1', false, true],
  ['a login that the servers refuse', JSON.stringify(complete), 's1', true, false],
  ['a login that was interrupted before it had a staff record', JSON.stringify(complete), '', false, false],
  ['a login with the initial password', JSON.stringify({ ...complete, is_need_change_pwd: true }), 's1', false, false],
  ['an incomplete login', '{"token":"t"}', 's1', false, false],
  ['no login', 'null', 's1', false, false],
])('opens the page or the login page: %s', async (_, login, staffId, needLogin, opens) => {
  TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: {} }] });
  const failed = vi.fn();
  TestBed.inject(EventBus).subscribe(loginFailed, failed, TestBed.inject(DestroyRef));
  TestBed.inject(ApiInitService).needLogin = needLogin;
  localStorage.setItem('auth_data', login);
  localStorage.setItem('CF_CURRENT_STAFF_ID', staffId);
  // The fields of `PageBase` call `inject`, which throws outside an injection context.
  const page = TestBed.runInInjectionContext(() => new PersonalPage());
  expect(await page.pageCanEnter()).toBe(opens);
  expect(failed).toHaveBeenCalledTimes(opens ? 0 : 1);
});
