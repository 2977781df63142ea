/*
 * Checks which calls of `fetchCityMap` reach the server: a found city is kept, one not found is
 * requested again, and overlapping calls share a request and its failure. `API.module` is replaced
 * before the service is created, because a field initializer of the service calls it.
 */
import { API } from '@api/rpc/client';
import { CityService } from './city.service';

it('requests a known city once, an unknown one each time, and nothing without a code', async () => {
  const getCityInfo = vi.fn(async ({ cityCode }) => (cityCode === '2038349' ? { id: cityCode, name: '北京' } : null));
  vi.spyOn(API, 'module').mockReturnValue({ getCityInfo } as never);
  const service = new CityService();
  for (const code of ['2038349', '2038349', '0', '0', '']) await service.fetchCityMap(code);
  expect(getCityInfo.mock.calls.map(([{ cityCode }]) => cityCode)).toEqual(['2038349', '0', '0']);
  expect(service.cityMap['2038349']?.name).toBe('北京');
});

it('times out without an answer, and sends a new request the next time', async () => {
  vi.useFakeTimers();
  // The first request never settles. Both calls below must share it: a second request would take
  // the next answer, and its call would be fulfilled.
  const answers = [new Promise<never>(() => {}), Promise.resolve({ id: '2038349', name: '北京' })];
  vi.spyOn(API, 'module').mockReturnValue({ getCityInfo: () => answers.shift() } as never);
  const service = new CityService();
  const waiting = Promise.allSettled([service.fetchCityMap('2038349'), service.fetchCityMap('2038349')]);
  await vi.advanceTimersByTimeAsync(20_000);
  expect((await waiting).map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(await service.fetchCityMap('2038349')).toMatchObject({ name: '北京' });
  vi.useRealTimers();
});
