/*
 * Checks how taps and a given policy become the filter that the modal returns, which has values
 * for flights and trains alike.
 */
import { filterNames } from '../../core/results/filter-policy';
import { FilterGroups, type FilterRequest } from './filter-groups';

const flights: FilterRequest = {
  filterType: 'plane',
  airCompany: ['东航', '国航', '南航'],
  startStation: [],
  destinationStation: [],
};
const trains: FilterRequest = { ...flights, filterType: 'train', airCompany: [], startStation: ['杭州', '杭州东'] };
const unlimited = {
  ...{ trainSeat: ['0'], trainTime: ['0'], startStation: ['0'], destinationStation: ['0'] },
  ...{ cabin: ['0'], share: ['0'], planeTime: ['0'], airCompany: ['0'] },
};

// The values follow the order of the options, not of the taps. Choosing all three airlines clears
// every choice, so a further tap on the second one selects only 国航.
test.each([
  [
    [2, 0],
    ['东航', '南航'],
  ],
  [[1, 1], ['0']],
  [[0, 1, 2], ['0']],
  [[0, 1, 2, 1], ['国航']],
])('taps on the airlines %j give the filter %j', (taps, airCompany) => {
  const filter = new FilterGroups();
  const airlines = filter.init(flights).at(-1)!;
  for (const at of taps) airlines.choseOption(airlines.options[at]);
  expect(filter.returnFilterData()).toEqual({ ...unlimited, airCompany });
});

test('the filter modal for trains keeps the filters for flights, and ignores choices that the user has cancelled', () => {
  const filter = new FilterGroups();
  const [share] = filter.init(flights);
  share.choseOption(share.options[0]);

  // 国航 is found because the request for trains leaves the airline options from the first call in
  // place. 苏州 and the empty time match no option, so those groups stay unlimited. The number 3
  // selects the option with the id "3".
  const filterPolicy = { airCompany: ['国航'], trainSeat: [3], startStation: ['苏州'], trainTime: [''] };
  expect(filter.init({ ...trains, filterPolicy }).map(({ key }) => key)).toEqual(filterNames.train);
  expect(filter.returnFilterData()).toEqual({ ...unlimited, airCompany: ['国航'], trainSeat: ['3'] });
});
