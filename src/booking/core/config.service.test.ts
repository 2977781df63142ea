/*
 * Pins down how the service treats a missing, failing or slow host app. The tests share one
 * pattern: `configure` sets the callbacks, then the promise of a service method shows whether the
 * caller gets host data, empty data or a rejection.
 */
import { TestBed } from '@angular/core/testing';
import { ConfigService } from './config.service';
import { HostConnection } from './host-connection';

let config: ConfigService;
beforeEach(() => (config = TestBed.inject(ConfigService)));

const throwing = () => {
  throw new Error('at once');
};

it('returns empty data before it is configured, and uses only the latest host afterwards', async () => {
  expect(await config.getBudgets('t1')).toEqual({ totalPrice: 0, budgetList: [] });

  config.configure({ getProjects: async (id) => [{ id, name: '一期' }], getBudgets: vi.fn() });
  expect(await config.getProjects('c1')).toEqual([{ id: 'c1', name: '一期' }]);

  // Replaces both callbacks above. If they were merged, the old `getBudgets` mock would still
  // resolve, with undefined, and the last expectation would fail.
  config.configure({});
  expect(await config.getProjects('c1')).toEqual([]);
  await expect(config.getBudgets('t1')).rejects.toThrow();
});

it('returns empty data if a callback throws immediately, but passes a rejection on', async () => {
  config.configure({
    getHotCityList: throwing,
    getExternalStaffIds: throwing,
    createTravellerInfo: throwing,
    // Both this method and `getHotCityList` can fall back to empty data, so the different outcomes
    // come only from when the failure happens.
    getTraveller: () => Promise.reject(new Error('later')),
  });
  expect(await config.getHotCityList(true)).toEqual([]);
  expect(await config.getExternalStaffIds('s1')).toEqual({ lastCheckType: 1 });
  await expect(config.createTravellerInfo({} as never)).rejects.toThrow('at once');
  await expect(config.getTraveller('s1')).rejects.toThrow('later');
});

it("doesn't wait until the host has opened its first page", async () => {
  // This promise never settles, so the test would time out if the service waited for it.
  const goHome = vi.fn(() => new Promise<void>(() => {}));
  config.configure({ goHome });
  await config.goHome();
  expect(goHome).toHaveBeenCalled();
});

it('lets the host configure it once, at the first use, and tries again after a failure', async () => {
  const connect = vi.fn(async () => config.configure({ getAvailableRangeDate: async () => ({ days: 3 }) }));
  connect.mockRejectedValueOnce(new Error('offline'));
  TestBed.inject(HostConnection).onFirstUse(connect);
  expect(connect).not.toHaveBeenCalled();

  // `getProjects` must fail here, because an empty list would mean that there are no projects.
  await expect(config.getProjects('c1')).rejects.toThrow('offline');
  const answers = await Promise.all([config.getAvailableRangeDate(), config.getAvailableRangeDate()]);
  expect(answers).toEqual([{ days: 3 }, { days: 3 }]);
  // One failed attempt plus one shared by the two simultaneous calls.
  expect(connect).toHaveBeenCalledTimes(2);
});
