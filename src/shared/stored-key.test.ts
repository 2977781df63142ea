import { type StoredKey, storedJson, storedList, storedRecord, storedText } from './stored-key';

afterEach(() => [localStorage, sessionStorage].forEach((storage) => storage.clear()));

it.each<[StoredKey<unknown>, unknown, string, unknown]>([
  [storedText('text', 'device'), '17', '17', undefined],
  [storedJson('quoted', 'device'), '17', '"17"', undefined],
  [storedJson('flag', 'device'), false, 'false', undefined],
  [storedRecord('record', 'device'), { id: 1 }, '{"id":1}', undefined],
  [storedList('list', 'device'), [1], '[1]', []],
])('keeps $name in its form, until null is stored', (key, value, text, absent) => {
  key.set(value);
  expect([localStorage.getItem(key.name), key.get()]).toEqual([text, value]);
  key.set(null);
  expect([localStorage.getItem(key.name), key.get()]).toEqual([null, absent]);
});

it.each(['{broken', 'null', '7'])('takes %s neither for a record nor for a list', (text) => {
  localStorage.setItem('key', text);
  expect([storedRecord('key', 'device').get(), storedList('key', 'device').get()]).toEqual([undefined, []]);
});

it('keeps keys of one name apart by their stores', () => {
  const keys = (['local', 'session', 'global'] as const).map((store) => storedText('key', 'device', store));
  keys.forEach((key, at) => key.set(`${at}`));
  keys[0].remove();
  expect(keys.map((key) => key.get())).toEqual([undefined, '1', '2']);
  expect(sessionStorage.getItem('key')).toBe('1');
});
