import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiInitService } from '@api/api-init.service';
import { Overlays } from '@app/navigation';
import { EventBus } from '@shared/event-bus';
import { loginFailed } from '@shared/login-topics';
import { PageBase } from './page-base';

class PersonalPage extends PageBase {}

let closeAlert: () => void;
const alert = vi.fn(() => ({ closed: new Promise<void>((resolve) => (closeAlert = resolve)) }));
let page: PageBase;

beforeEach(() => {
  localStorage.clear();
  alert.mockClear();
  TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: { alert } }] });
  page = TestBed.runInInjectionContext(() => new PersonalPage());
});

it.each([
  ['{"token":"t"}', true],
  ['no JSON', false],
  ['null', false],
])('the stored login %s opens the page: %s', async (login, opens) => {
  localStorage.setItem('auth_data', login);
  expect(await page.pageCanEnter()).toBe(opens);
  expect(alert).not.toHaveBeenCalled();
});

it('sends a login that the server has refused to the login page, once the user has read so', async () => {
  localStorage.setItem('auth_data', '{}');
  sessionStorage.setItem('cur_staff', '{}');
  const connection = TestBed.inject(ApiInitService);
  connection.needLogin = true;
  const failed = vi.fn();
  TestBed.inject(EventBus).subscribe(loginFailed, failed, TestBed.inject(DestroyRef));

  expect(await page.pageCanEnter()).toBe(false);
  expect(alert).toHaveBeenCalledWith({ title: '登录已失效', message: '将返回重新登录', outlivesLogin: true });
  expect([localStorage.getItem('auth_data'), connection.needLogin]).toEqual(['{}', true]);

  closeAlert();
  await vi.waitFor(() => expect(failed).toHaveBeenCalledTimes(1));
  expect([localStorage.getItem('auth_data'), sessionStorage.getItem('cur_staff')]).toEqual([null, null]);
  expect(connection.needLogin).toBe(false);
});
