/*
 * Signs two users in, out and over in the real browser storage, and checks what survives each
 * change: stored keys, the staff record and running work. Every test starts with `her` signed in
 * as `her at one` and with a value in each key. The last two tests send `CurrentLogin` the events
 * by which it notices other tabs and pages restored by the browser.
 */
import { TestBed } from '@angular/core/testing';
import { CurrentLogin } from './current-login';
import { EventBus } from './event-bus';
import { currentStaffId, storedLogin } from './login-keys';
import { loginShared } from './login-topics';
import { type Life, storedText } from './stored-key';
import { LoginEnded, Work, newLoginCheck } from './work';

const [her, him] = ['her', 'him'].map((accountId) => ({
  accountId,
  tokenId: `token of ${accountId}`,
  token: 'secret',
}));
const lives: Life[] = ['device', 'person', 'company'];
/**
 * Three lifetimes in two stores give six keys. `left` merges the two stores, so a name disappears
 * only when both of its keys are empty.
 */
const keys = lives.flatMap((life) => (['local', 'session'] as const).map((store) => storedText(life, life, store)));
let login: CurrentLogin;

/** The names of the keys that are still stored. Each key is named after its lifetime. */
const left = () => [...new Set(keys.filter((key) => key.get()).map(({ name }) => name))];

// The order matters. The constructor of `CurrentLogin` reads the stored owner, so the storage must
// be empty before `inject`. The keys are filled last, because they stand for data stored under the
// login that the test then changes.
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  login = TestBed.inject(CurrentLogin);
  login.begin(her);
  login.actAs({ id: 'her at one' });
  for (const key of keys) key.set('stored');
});

// `lose` leaves the owner record in place. So a renewal by `her` finds the same account and staff
// record and removes nothing, while `him` differs from the owner and ends the keys of the person
// and the company.
it.each<[string, () => void, string[]]>([
  ['a logout', () => login.end(), ['device']],
  ['the login of another user', () => login.begin(him), ['device']],
  ['a change of company', () => login.actAs({ id: 'her at two' }), ['device', 'person']],
  ['a lost login', () => login.lose(), lives],
  ['a lost login and its renewal', () => (login.lose(), login.begin(her), login.actAs({ id: 'her at one' })), lives],
  ['a lost login and the login of another user', () => (login.lose(), login.begin(him)), ['device']],
])('removes only the keys that end with %s', (_, change, stays) => {
  change();
  expect(left()).toEqual(stays);
});

// The entry in `mortal_keys` is enough to end the key: no `storedText` call in this test declares
// it.
it("removes a key even if the code that declares it isn't loaded", () => {
  localStorage.setItem('draft of a page', 'hers');
  localStorage.setItem('mortal_keys', JSON.stringify({ 'draft of a page': 'person' }));
  login.begin(him);
  expect(localStorage.getItem('draft of a page')).toBeNull();
});

it.each([
  ['a logout', () => login.end()],
  ['a lost login', () => login.lose()],
])('after %s, keeps the staff record for the same user only', (_, leave) => {
  // After a logout, `begin` compares the account with `lastLeaver`, and after a lost login with
  // the owner that is still stored. Either way `her` matches and keeps the staff record, and `him`
  // doesn't.
  leave();
  login.begin(her);
  expect(currentStaffId.get()).toBe('her at one');
  leave();
  login.begin(him);
  expect([storedLogin.get()?.accountId, currentStaffId.get()]).toEqual(['him', undefined]);
});

it('ends all work of the former user, except the work that changes the login', async () => {
  const draft = storedText('company', 'company');
  const later = async (change?: () => void) => {
    // Taken before the first wait, so the check belongs to the login under which the work started.
    const check = newLoginCheck();
    await Promise.resolve();
    change?.();
    await Promise.resolve();
    draft.set('late');
    return check();
  };
  const waiting = new Work(undefined).run(() => later());
  // Both works start under the login of `her`. This one changes the login itself between its two
  // waits, so it may go on, while `waiting` resumes under a login that isn't its own.
  const changing = new Work(undefined).run(() => later(() => login.begin(him)));
  await expect(waiting).rejects.toThrow(LoginEnded);
  await expect(changing).resolves.toBeUndefined();
  draft.remove();
  // Work that starts after the change belongs to the new login and isn't affected.
  await expect(new Work(undefined).run(() => later())).resolves.toBeUndefined();
});

it('uses a login from another browser tab only if it is of the same user', () => {
  const heard = vi.fn();
  TestBed.inject(EventBus).subscribe(loginShared, heard, { onDestroy: () => () => {} } as never);
  login.lose();
  // `him` comes first because the calls add up: his login must leave the count at 0, and hers then
  // raises it to 1. The owner is still `her` after `lose`.
  for (const person of [him, her]) {
    storedLogin.set(person);
    // Browsers send `storage` only to the other tabs, so the test dispatches the event itself.
    dispatchEvent(new StorageEvent('storage', { key: storedLogin.name }));
    expect(heard).toHaveBeenCalledTimes(person === her ? 1 : 0);
  }
});

it('reloads an app that the browser has cached for another user', () => {
  // The spy catches the `pageshow` handler of a second instance, so the test can call it directly
  // with `persisted` set.
  const listening = vi.spyOn(window, 'addEventListener');
  TestBed.runInInjectionContext(() => new CurrentLogin());
  const comeBack = listening.mock.calls.find(([event]) => event === 'pageshow')![1] as (event: object) => void;
  listening.mockRestore();
  location.hash = '#/trip/create';
  comeBack({ persisted: true });
  expect(location.hash).toBe('#/trip/create');
  // Writes the owner as another tab would. The handler now finds a user other than the one shown,
  // and removes the page from the address.
  localStorage.setItem('data_owner', JSON.stringify(him));
  comeBack({ persisted: true });
  expect(location.hash).toBe('');
});
