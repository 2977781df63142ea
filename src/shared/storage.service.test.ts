/*
 * Runs the same checks of copying, falsy values and removal on the three stores, then reads texts
 * that were put into `localStorage` directly.
 */
import { StorageService } from './storage.service';

describe('StorageService', () => {
  afterEach(() => localStorage.clear());

  it.each(['global', 'local', 'session'] as const)('keeps copies of plain values in its %s store', (name) => {
    const store = new StorageService()[name];
    const trip = { reason: '开会', leaveAt: new Date(0) };
    store.set('trip', trip);
    // `set` has already turned the object into JSON, so this change can't reach the store.
    trip.reason = '参观';
    expect(store.get('trip')).toEqual({ reason: '开会', leaveAt: '1970-01-01T00:00:00.000Z' });
    store.get<typeof trip>('trip')!.reason = '参观';
    expect(store.get('trip')).toMatchObject({ reason: '开会' });

    // Falsy values are kept as JSON; only null and undefined remove a key.
    for (const value of [0, false, '']) {
      store.set('value', value);
      expect(store.get('value')).toBe(value);
    }
    for (const gone of [null, undefined]) {
      store.set('trip', {});
      store.set('trip', gone);
      expect(store.get('trip')).toBeUndefined();
    }
    store.clear();
    expect(store.get('value')).toBeUndefined();
  });

  it('returns texts of other code unchanged, unless they are JSON', () => {
    const { local } = new StorageService();
    localStorage.setItem('CF_CURRENT_STAFF_ID', '0a1b-2c3d');
    expect(local.get('CF_CURRENT_STAFF_ID')).toBe('0a1b-2c3d');
    // This text parses as JSON and comes back as a number, whereas `0a1b-2c3d` fails to parse.
    localStorage.setItem('CF_CURRENT_STAFF_ID', '17');
    expect(local.get('CF_CURRENT_STAFF_ID')).toBe(17);
  });
});
