/*
 * Checks how declared keys write and read their values, first with room in the browser's storage
 * and then with it full. The full-storage tests fill `localStorage` after the old value is stored,
 * so the next write fails and shows which way the key takes: memory or an error.
 */
import { type StoredKey, endKeys, storedJson, storedList, storedRecord, storedText } from './stored-key';

afterEach(() => [localStorage, sessionStorage].forEach((storage) => storage.clear()));

// Each row holds the key, the value set, the text expected in `localStorage`, and what `get` gives
// after removal.
it.each<[StoredKey<unknown>, unknown, string, unknown]>([
  [storedText('text', 'device'), '17', '17', undefined],
  [storedJson('quoted', 'device'), '17', '"17"', undefined],
  [storedJson('flag', 'device'), false, 'false', undefined],
  [storedRecord('record', 'device'), { id: 1 }, '{"id":1}', undefined],
  [storedList('list', 'device'), [1], '[1]', []],
])('stores $name in its own format, and removes the key for null', (key, value, text, absent) => {
  key.set(value);
  expect([localStorage.getItem(key.name), key.get()]).toEqual([text, value]);
  key.set(null);
  expect([localStorage.getItem(key.name), key.get()]).toEqual([null, absent]);
});

it.each(['{broken', 'null', '7'])('reads %s neither as a record nor as a list', (text) => {
  localStorage.setItem('key', text);
  expect([storedRecord('key', 'device').get(), storedList('key', 'device').get()]).toEqual([undefined, []]);
});

it('keys of the same name in different stores are independent', () => {
  const keys = (['local', 'session', 'global'] as const).map((store) => storedText('key', 'device', store));
  keys.forEach((key, at) => key.set(`${at}`));
  keys[0].remove();
  expect(keys.map((key) => key.get())).toEqual([undefined, '1', '2']);
  expect(sessionStorage.getItem('key')).toBe('1');
});

describe('on a phone whose storage is full', () => {
  function fill(): void {
    // Names take up room as well as values, so both are summed, including the name `rest`, to
    // reach 5,000,000 characters in total.
    const used = Object.entries({ ...localStorage, rest: '' })
      .flat()
      .join('').length;
    localStorage.setItem('rest', 'x'.repeat(5_000_000 - used));
  }

  it('a key stays in memory until the app is reloaded or the user changes', () => {
    const draft = storedText('draft', 'person');
    localStorage.setItem('draft', 'to Hangzhou');
    fill();
    draft.set('to Hangzhou and Beijing');
    expect([draft.get(), localStorage.getItem('draft')]).toEqual(['to Hangzhou and Beijing', null]);
    // The value itself would fit, but not the entry by which `endKeys` finds the key. So the value stays in memory.
    draft.set('home');
    // Removing the old entry freed 16 characters: `home` with its key takes 9, but `mortal_keys`
    // with `{"draft":"person"}` takes 29.
    expect([draft.get(), localStorage.getItem('draft')]).toEqual(['home', null]);
    // The list of ending keys could not be stored, but `endKeys` also reads the one in memory, and
    // `remove` clears the overflow too.
    endKeys('person');
    expect(draft.get()).toBeUndefined();
  });

  it('a key declared with `or fail` throws, and keeps its old value', () => {
    const order = storedRecord('order', 'device', 'local', 'or fail');
    order.set({ id: 1 });
    fill();
    expect(() => order.set({ id: 1, isPaid: true })).toThrow('手机存储空间已满');
    expect(order.get()).toEqual({ id: 1 });
  });
});
