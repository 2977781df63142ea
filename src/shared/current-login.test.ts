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
const keys = lives.flatMap((life) => (['local', 'session'] as const).map((store) => storedText(life, life, store)));
let login: CurrentLogin;

/** The lifetimes of the keys that are still stored. */
const left = () => [...new Set(keys.filter((key) => key.get()).map(({ name }) => name))];

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  login = TestBed.inject(CurrentLogin);
  login.begin(her);
  login.actAs({ id: 'her at one' });
  for (const key of keys) key.set('stored');
});

it.each<[string, () => void, string[]]>([
  ['a logout', () => login.end(), ['device']],
  ['somebody else', () => login.begin(him), ['device']],
  ['another company', () => login.actAs({ id: 'her at two' }), ['device', 'person']],
  ['a lost login', () => login.lose(), lives],
  ['the same person after that', () => (login.lose(), login.begin(her), login.actAs({ id: 'her at one' })), lives],
  ['somebody else after that', () => (login.lose(), login.begin(him)), ['device']],
])('%s ends what belongs to the former user', (_, change, stays) => {
  change();
  expect(left()).toEqual(stays);
});

it('knows the keys of an earlier run, whose code this one has not loaded', () => {
  localStorage.setItem('draft of a page', 'hers');
  localStorage.setItem('mortal_keys', JSON.stringify({ 'draft of a page': 'person' }));
  login.begin(him);
  expect(localStorage.getItem('draft of a page')).toBeNull();
});

it.each([
  ['a logout', () => login.end()],
  ['a lost login', () => login.lose()],
])('signs nobody in with the staff record of somebody else after %s', (_, leave) => {
  leave();
  login.begin(her);
  expect(currentStaffId.get()).toBe('her at one');
  leave();
  login.begin(him);
  expect([storedLogin.get()?.accountId, currentStaffId.get()]).toEqual(['him', undefined]);
});

it('ends all work of the former user, but that which changes the login', async () => {
  const draft = storedText('company', 'company');
  const later = async (change?: () => void) => {
    const check = newLoginCheck();
    await Promise.resolve();
    change?.();
    await Promise.resolve();
    draft.set('late');
    return check();
  };
  const waiting = new Work(undefined).run(() => later());
  const changing = new Work(undefined).run(() => later(() => login.begin(him)));
  await expect(waiting).rejects.toThrow(LoginEnded);
  await expect(changing).resolves.toBeUndefined();
  draft.remove();
  await expect(new Work(undefined).run(() => later())).resolves.toBeUndefined();
});

it('goes on with what another tab has signed in again, but not as somebody else whose name has yet to come', () => {
  const heard = vi.fn();
  TestBed.inject(EventBus).subscribe(loginShared, heard, { onDestroy: () => () => {} } as never);
  login.lose();
  for (const person of [him, her]) {
    storedLogin.set(person);
    dispatchEvent(new StorageEvent('storage', { key: storedLogin.name }));
    expect(heard).toHaveBeenCalledTimes(person === her ? 1 : 0);
  }
});

it('shows nobody the pages of the last user, which the browser has kept', () => {
  const listening = vi.spyOn(window, 'addEventListener');
  TestBed.runInInjectionContext(() => new CurrentLogin());
  const comeBack = listening.mock.calls.find(([event]) => event === 'pageshow')![1] as (event: object) => void;
  listening.mockRestore();
  location.hash = '#/trip/create';
  comeBack({ persisted: true });
  expect(location.hash).toBe('#/trip/create');
  localStorage.setItem('data_owner', JSON.stringify(him));
  comeBack({ persisted: true });
  expect(location.hash).toBe('');
});
