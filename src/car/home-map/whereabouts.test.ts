import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/navigation';
import { LocationService } from '../core/location.service';
import { PlaceService } from '../core/place.service';
import { type Located } from '../map/open-map';
import { Whereabouts } from './whereabouts';

const hangzhou = { id: 'hz', name: '杭州', latitude: 30, longitude: 120 };
const chengdu = { id: 'cd', name: '成都', latitude: 31, longitude: 104 };
const found: Located = {
  status: 'complete',
  result: {
    position: { lat: 30.2, lng: 120.1 },
    formattedAddress: '杭州市文三路1号',
    addressComponent: { street: '文三路', streetNumber: '1号' },
  },
};

const [getCityByLocation, centreOn, toast, close] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
let here: Whereabouts;
let cities: LocationService;
const shown = () => [here.currentCity.name, here.departArrivePlace.departPlace.displayName];
const toasts = () => toast.mock.calls.map(([{ message }]) => message);

beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [
      Whereabouts,
      { provide: PlaceService, useValue: { getCityByLocation } },
      { provide: Overlays, useValue: { toast, loading: () => ({ close }) } },
    ],
  });
  cities = TestBed.inject(LocationService);
  here = TestBed.inject(Whereabouts);
  here.start(centreOn);
});
afterEach(() => vi.useRealTimers());

it('starts from where the user is, as long as that city is the current one', async () => {
  getCityByLocation.mockResolvedValue(hangzhou);
  await here.location(found);
  expect(shown()).toEqual(['杭州', '文三路1号']);
  expect(here.orderLoaction).toEqual({ latitude: 30.2, longitude: 120.1 });

  cities.setCurrentCity(chengdu);
  expect(shown()).toEqual(['成都', '']);
  cities.setCurrentCity(hangzhou);
  expect(shown()).toEqual(['杭州', '文三路1号']);
  expect(centreOn.mock.calls.map(([{ latitude }]) => latitude)).toEqual([30.2, 31, 30.2]);

  here.stop();
  cities.setCurrentCity(chengdu);
  expect(shown()).toEqual(['杭州', '文三路1号']);
});

it('leaves a start that the user has chosen as it is, and fills none in another city', async () => {
  getCityByLocation.mockResolvedValue(hangzhou);
  await here.location(found);
  const chosen = { displayName: '西湖', address: '', latitude: 30.25, longitude: 120.1 };
  here.departArrivePlace.departPlace = chosen;
  await here.location(found);
  cities.setCurrentCity({ ...hangzhou });
  expect(here.departArrivePlace.departPlace).toBe(chosen);

  cities.setCurrentCity(chengdu);
  expect(shown()).toEqual(['成都', '']);
  await here.location(found);
  expect(shown()).toEqual(['成都', '']);
  expect(here.orderLoaction.latitude).toBe(30.2);
});

it.each<[string, Located, string[]]>([
  ['positioning', { status: 'error' }, []],
  ['look-up', found, ['定位失败']],
])('takes the capital after a failed %s, and leaves the map where it is', async (_, located, told) => {
  getCityByLocation.mockRejectedValue(new Error());
  await here.location(located);
  expect([cities.getCurrentCity().id, ...shown()]).toEqual(['2038349', '北京', '']);
  expect(toasts()).toEqual(told);
  expect(centreOn).not.toHaveBeenCalled();
});

it('asks for a choice after ten seconds, and keeps it against a late look-up and a failed positioning', async () => {
  vi.useFakeTimers();
  getCityByLocation.mockReturnValue(new Promise((resolve) => setTimeout(resolve, 15_000, hangzhou)));
  void here.location(found);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(toasts()).toEqual(['定位失败,请手动设置当前城市']);
  expect(close).toHaveBeenCalled();

  cities.setCurrentCity(chengdu);
  await vi.advanceTimersByTimeAsync(5000);
  await here.location({ status: 'error' });
  expect(cities.getCurrentCity()).toBe(chengdu);
});
