/*
 * Creates the root component without rendering it, on a fake phone that becomes ready on command,
 * and checks the page title. A code in the address replaces the title, but an empty one counts as
 * none.
 */
import { TestBed } from '@angular/core/testing';
import { PhoneShell } from '@app/platform/phone-shell';
import { AppComponent } from './app.component';
import { Navigation, Overlays } from './navigation';

it.each([
  ['sets its own title after a login in a messaging client', '?code=1', '澄帆商旅'],
  ['otherwise keeps the title of the page', '?code=', '登录'],
])('at the start, %s', async (_, query, title) => {
  document.title = '登录';
  history.replaceState(null, '', query);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  let ready!: () => void;
  const phone = { ready: new Promise<void>((resolve) => (ready = resolve)), on: vi.fn(), present: true };
  TestBed.configureTestingModule({
    providers: [
      { provide: PhoneShell, useValue: phone },
      { provide: Navigation, useValue: {} },
      { provide: Overlays, useValue: {} },
    ],
  });
  // The component's fields call inject(), which works only inside an injection context.
  TestBed.runInInjectionContext(() => new AppComponent());
  ready();
  await phone.ready;
  await Promise.resolve();

  expect(document.title).toBe(title);
  history.replaceState(null, '', '/');
  vi.restoreAllMocks();
});
