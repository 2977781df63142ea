import { API } from '@api/rpc/client';
import { CityService } from './city.service';

it('asks once for a city that there is, again for an unknown one, and never without a code', async () => {
  const getCityInfo = vi.fn(async ({ cityCode }) => (cityCode === '2038349' ? { id: cityCode, name: '北京' } : null));
  vi.spyOn(API, 'module').mockReturnValue({ getCityInfo } as never);
  const service = new CityService();
  for (const code of ['2038349', '2038349', '0', '0', '']) await service.fetchCityMap(code);
  expect(getCityInfo.mock.calls.map(([{ cityCode }]) => cityCode)).toEqual(['2038349', '0', '0']);
  expect(service.cityMap['2038349']?.name).toBe('北京');
});
