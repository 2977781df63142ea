/*
 * Checks what a tapped notification opens and when the phone is registered for push notifications.
 * `start` runs the service with a plugin object that keeps the handler for taps, so a test can tap
 * by calling `open`. The server's side is mocked, and the results are read from the document
 * event, `localStorage` and the calls of `saveOrUpdateJpushId`.
 */
import { TestBed } from '@angular/core/testing';
import { APIClient } from '@api/rpc/api-client';
import { API } from '@api/rpc/client';
import { PhoneShell } from '@app/platform/phone-shell';
import { type PushNotice, PushPlugin } from '@app/platform/push-plugin';
import { PushService, openNotifyLink } from './push.service';

let registrationId: string;
let open: (notice: PushNotice) => void;
const plugin = {
  available: true,
  // Reads the variable at each call, so a test can still change the id before `start`.
  registrationId: async () => registrationId,
  onOpened: (handler: typeof open) => (open = handler),
  onMessage: vi.fn(),
  init: vi.fn(),
  setDebugMode: vi.fn(),
};
const saveOrUpdateJpushId = vi.fn();

/**
 * When this resolves, `open` is set, but the registration may still be running, because
 * `initJPush` doesn't wait for it.
 */
async function start(os: string): Promise<void> {
  TestBed.configureTestingModule({
    providers: [
      { provide: PushPlugin, useValue: plugin },
      { provide: PhoneShell, useValue: { os, on: () => {} } },
    ],
  });
  await TestBed.inject(PushService).initJPush();
}

beforeEach(() => {
  localStorage.clear();
  registrationId = 'device-1';
  saveOrUpdateJpushId.mockReset().mockResolvedValue(true);
  // Calls back at once without an error. If the module failed to load, `initJPush` would return
  // before it sets any handler.
  vi.spyOn(APIClient.prototype, 'require').mockImplementation((_, done) => (done?.(null, {}), undefined));
  vi.spyOn(API, 'module').mockReturnValue({ saveOrUpdateJpushId } as never);
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

const app = 'https://app.example.com';

// In the second row, the inner link reaches to the last slash and `c1` is the company. Encoding
// also hides the inner `#`, so the path isn't cut there. The third row has no inner link and stays
// as it is.
it.each([
  ['Android', `${app}/#/trip/create`, '/trip/create'],
  ['Android', `${app}/#/link-switch/${app}/#/trip/1/c1`, `/link-switch/${encodeURIComponent(`${app}/#/trip/1`)}/c1`],
  ['Android', `${app}/#/link-switch/c1`, '/link-switch/c1'],
  ['iOS', `${app}/#/link-switch/%2Ftrip%2F1/c1`, '/link-switch/%2Ftrip%2F1/c1'],
  ['iOS', `${app}/#`, '/'],
  ['iOS', '', undefined],
])('on %s the notification %s opens %s', async (os, link, path) => {
  const opened: string[] = [];
  const listen = (event: Event) => opened.push((event as CustomEvent<{ link: string }>).detail.link);
  document.addEventListener(openNotifyLink, listen);
  await start(os);
  open(os === 'Android' ? { extras: { link } } : { link });
  // A notice without a link must not add an event.
  open({});
  expect(opened).toEqual(path === undefined ? [] : [path]);
  document.removeEventListener(openNotifyLink, listen);
});

it.each([
  ['a login and an id', '{"token":"t"}', 'device-1', 1, 'device-1'],
  ['no login', 'gone', 'device-1', 0, null],
  ['no id from the push service yet', '{"token":"t"}', '', 0, null],
])('registers the phone if there is a login and an id: %s', async (_, login, id, calls, stored) => {
  localStorage.setItem('auth_data', login);
  registrationId = id;
  await start('iOS');
  await vi.waitFor(() => expect(localStorage.getItem('jpushId')).toBe(stored));
  expect(saveOrUpdateJpushId).toHaveBeenCalledTimes(calls);
});

it('stores no push id if the server does not accept it', async () => {
  // An empty record is enough, because the registration only checks that a login is stored.
  localStorage.setItem('auth_data', '{}');
  saveOrUpdateJpushId.mockRejectedValue(new Error('无网络'));
  await start('iOS');
  // The error is logged after the failed request, so by now a wrongly stored id would be visible.
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  expect(localStorage.getItem('jpushId')).toBeNull();
});
