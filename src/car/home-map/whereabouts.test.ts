/*
 * Tests how `Whereabouts` combines the located position, the current city and the start of a ride.
 * The real `LocationService` is used, so setting a city there reaches the tested object through
 * its listener, while the city look-up and the overlays are mocks. Each test feeds positions in
 * through `location` and then checks the city, the suggested start, the messages or the calls that
 * move the map.
 */
import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/navigation';
import { LocationService } from '../core/location.service';
import { PlaceService } from '../core/place.service';
import { type Located } from '../map/open-map';
import { Whereabouts } from './whereabouts';

const hangzhou = { id: 'hz', name: '杭州', latitude: 30, longitude: 120 };
const chengdu = { id: 'cd', name: '成都', latitude: 31, longitude: 104 };
/**
 * The street and number together form the display name of the suggested start, here 文三路1号.
 */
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
  // Keeps the expected error of the failed look-up out of the test output.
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
  // Has to run before the tests set a city, since it registers the listener and the map callback.
  here.start(centreOn);
});
afterEach(() => vi.useRealTimers());

it("suggests the user's position as the start while its city is the current city", async () => {
  getCityByLocation.mockResolvedValue(hangzhou);
  await here.location(found);
  expect(shown()).toEqual(['杭州', '文三路1号']);
  expect(here.orderLoaction).toEqual({ latitude: 30.2, longitude: 120.1 });

  cities.setCurrentCity(chengdu);
  expect(shown()).toEqual(['成都', '']);
  cities.setCurrentCity(hangzhou);
  expect(shown()).toEqual(['杭州', '文三路1号']);
  // For the user's own city the map moves to the exact position, 30.2, and not to the city's
  // centre at 30. Chengdu has no known position of the user, so its own latitude 31 is used.
  expect(centreOn.mock.calls.map(([{ latitude }]) => latitude)).toEqual([30.2, 31, 30.2]);

  // After `stop`, a city change must alter neither the city nor the start.
  here.stop();
  cities.setCurrentCity(chengdu);
  expect(shown()).toEqual(['杭州', '文三路1号']);
});

it('keeps a start that the user has chosen, and suggests none in another city', async () => {
  getCityByLocation.mockResolvedValue(hangzhou);
  await here.location(found);
  const chosen = { displayName: '西湖', address: '', latitude: 30.25, longitude: 120.1 };
  here.departArrivePlace.departPlace = chosen;
  await here.location(found);
  // A copy with the same id doesn't count as a new city, so the chosen start has to survive as the
  // very same object.
  cities.setCurrentCity({ ...hangzhou });
  expect(here.departArrivePlace.departPlace).toBe(chosen);

  cities.setCurrentCity(chengdu);
  expect(shown()).toEqual(['成都', '']);
  // The position is still in Hangzhou while Chengdu is current, so the start stays empty, but the
  // user's own position is updated all the same.
  await here.location(found);
  expect(shown()).toEqual(['成都', '']);
  expect(here.orderLoaction.latitude).toBe(30.2);
});

// Failed positioning falls back to the default city without a look-up or message. A failed look-up
// also tells the user. In both cases the map stays put, because the default city has no
// coordinates to move to.
it.each<[string, Located, string[]]>([
  ['positioning', { status: 'error' }, []],
  ['look-up', found, ['定位失败']],
])("uses 北京 as the current city after a failed %s, and doesn't move the map", async (_, located, told) => {
  getCityByLocation.mockRejectedValue(new Error());
  await here.location(located);
  expect([cities.getCurrentCity().id, ...shown()]).toEqual(['2038349', '北京', '']);
  expect(toasts()).toEqual(told);
  expect(centreOn).not.toHaveBeenCalled();
});

it('after ten seconds asks the user to choose a city, and keeps this choice when late replies arrive', async () => {
  vi.useFakeTimers();
  // The reply comes after 15 seconds, five seconds later than the limit for asking the user.
  getCityByLocation.mockReturnValue(new Promise((resolve) => setTimeout(resolve, 15_000, hangzhou)));
  // Not awaited, because the promise can only settle once the fake clock is moved below.
  void here.location(found);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(toasts()).toEqual(['定位失败,请手动设置当前城市']);
  expect(close).toHaveBeenCalled();

  cities.setCurrentCity(chengdu);
  await vi.advanceTimersByTimeAsync(5000);
  await here.location({ status: 'error' });
  expect(cities.getCurrentCity()).toBe(chengdu);
});
