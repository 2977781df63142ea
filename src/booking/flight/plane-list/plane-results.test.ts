/*
 * Checks sorting and filtering on three flights, and what survives a second search.
 * `PlaneReserveService` is replaced by a mock that returns flights made by the real
 * `formatPlaneList`, so the tests also depend on that conversion.
 */
import { TestBed } from '@angular/core/testing';
import { type TrafficFilterPolicy } from '../../core/results/filter-policy';
import { ETrafficSort } from '../../core/results/traffic-results';
import { formatPlaneList } from '../service/plane-formats';
import { type PlaneQuery, PlaneReserveService } from '../service/plane-reserve.service';
import { flight, segment } from '../testing/sample-replies';
import { PlaneResults } from './plane-results';

const timed = (flightNo: string, from: string, to: string, intervalTime: number, chineseName: string) => ({
  ...{ flightNo, departureTime: `2030-03-05T${from}`, arrivalTime: `2030-03-05T${to}` },
  segments: [segment('杭州', '北京', { intervalTime, airline: { chineseName } })],
});
/**
 * The flights differ in what the filters look at: C is a code share and the most expensive, A has
 * several segments, and B has neither a price nor an airline name.
 */
const found = formatPlaneList([
  flight({ ...timed('C', '12:01', '13:00', 59, '东航'), codeShare: true, prices: { currency: { value: 1000 } } }),
  flight({ ...timed('A', '06:00', '15:00', 200, '国航'), multipleSegments: true }),
  flight({ ...timed('B', '12:00', '16:00', 100, ''), prices: null }),
]);

const getPlaneList = vi.fn();
let results: PlaneResults;
const shown = () => results.list.items.map(({ flightNo }) => flightNo).join('');

beforeEach(async () => {
  getPlaneList.mockResolvedValue(found);
  TestBed.configureTestingModule({ providers: [{ provide: PlaneReserveService, useValue: { getPlaneList } }] });
  // `PlaneResults` calls `inject` in a field, which throws outside an injection context.
  results = TestBed.runInInjectionContext(() => new PlaneResults(() => ({}) as PlaneQuery));
  await results.search();
});

// B comes first by price because a missing price counts as 0. With the shares 2 and 3 only the
// first has an effect: A is dropped for its segments, but the code share C stays. Both ends of a
// time range belong to it, so 06:00-12:00 finds A at 06:00 and B at 12:00, but not C at 12:01.
// Several ranges are alternatives.
it.each<[TrafficFilterPolicy, ETrafficSort, string]>([
  [{ cabin: [2], share: ['0'], airCompany: [] }, ETrafficSort.DEPARTURE, 'ABC'],
  [{}, ETrafficSort.ARRIVAL, 'CAB'],
  [{}, ETrafficSort.DURATION, 'CBA'],
  [{}, ETrafficSort.PRICE, 'BAC'],
  [{ share: ['2', '3'] }, ETrafficSort.DEPARTURE, 'BC'],
  [{ share: ['3'] }, ETrafficSort.PRICE, 'BA'],
  [{ planeTime: ['06:00-12:00'] }, ETrafficSort.DEPARTURE, 'AB'],
  [{ planeTime: ['00:00-05:59', '12:01-18:00'] }, ETrafficSort.DEPARTURE, 'C'],
  [{ airCompany: ['东航', '国航'], share: ['3'] }, ETrafficSort.DEPARTURE, 'A'],
])('with the filter %j and the sort order %i, shows the flights %s', async (policy, sort, flights) => {
  await results.sortList(sort);
  await results.changeFilterData(policy);
  expect(shown()).toBe(flights);
});

it('keeps the filter and the airlines after a new search, but none of the old flights', async () => {
  await results.changeFilterData({ airCompany: ['东航'] });
  // The new flight is from another airline than the filter asks for, so the list must be empty
  // although the search found something. Its airline is still added to the choices.
  getPlaneList.mockResolvedValue(formatPlaneList([flight(timed('D', '09:00', '11:00', 1, '南航'))]));
  await results.search();
  expect([results.state, shown(), results.airCompany]).toEqual(['empty', '', ['东航', '国航', '南航']]);
});
