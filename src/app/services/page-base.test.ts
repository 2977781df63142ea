import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiInitService } from '@api/api-init.service';
import { Overlays } from '@app/navigation';
import { EventBus } from '@shared/event-bus';
import { loginFailed } from '@shared/login-topics';
import { PageBase } from './page-base';

class PersonalPage extends PageBase {}

it.each([
  ['{"token":"t"}', false, true, 0],
  ['{"token":"t"}', true, false, 1],
  ['no JSON', false, false, 0],
  ['null', false, false, 0],
])('the stored login %s, refused by the servers: %s, opens the page: %s', async (login, needLogin, opens, asked) => {
  TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: {} }] });
  const failed = vi.fn();
  TestBed.inject(EventBus).subscribe(loginFailed, failed, TestBed.inject(DestroyRef));
  TestBed.inject(ApiInitService).needLogin = needLogin;
  localStorage.setItem('auth_data', login);
  const page = TestBed.runInInjectionContext(() => new PersonalPage());
  expect(await page.pageCanEnter()).toBe(opens);
  expect(failed).toHaveBeenCalledTimes(asked);
});
