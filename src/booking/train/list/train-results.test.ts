/*
 * Runs `TrainResults` on a small timetable with a fake HTTP service. The tests cover which trains
 * are dropped, how seats and trains are sorted, how filters work together, and what happens to an
 * open row. The three trains are chosen so that each sort order gives a different sequence.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '@shared/event-bus';
import { ETrainSeatType } from '../../core/booking.enums';
import { CFHttpService } from '../../core/http/cf-http.service';
import { offerRefused } from '../../core/offer-topics';
import { type TrafficFilterPolicy } from '../../core/results/filter-policy';
import { ETrafficSort } from '../../core/results/traffic-results';
import { type TrainReply } from './train-replies';
import { TrainResults } from './train-results';

const { FIRST_SEAT, SECOND_SEAT, HARD_SEAT } = ETrainSeatType;
type Fares = [seatType: ETrainSeatType, value: number | string][];

const supplier = (tmc: string, fares: Fares) => ({
  ...{ tmc, tmcLogo: '', contactNo: '' },
  items: fares.map(([seatType, value]) => ({ seatType, price: { value }, seatCount: 'A' })),
});

/**
 * The arrival follows from `hours`, and the lowest price is that of the first fare, so the
 * cheapest fare has to come first.
 */
function train(trainNo: string, leaves: string, hours: number, station: string, fares: Fares): TrainReply {
  const departureTime = new Date(`2026-03-05T${leaves}+08:00`).getTime();
  return {
    ...{ trainNo, departureTime, arrivalTime: departureTime + hours * 3_600_000 },
    departurePlace: { placeChineseName: '杭州', stationChineseName: station },
    arrivalPlace: { placeChineseName: '北京', stationChineseName: trainNo.startsWith('G') ? '北京南' : '北京' },
    lowstPrice: { value: String(fares[0][1]) },
    tmcSeats: [supplier('meiya', fares)],
  };
}

/**
 * G2 arrives at 16:00:30, G3 at 15:01 and K1 at 15:30, so the order by arrival is G3, K1, G2.
 */
const timetable = [
  train('G2', '12:00:30', 4, '杭州西', [
    [SECOND_SEAT, 1000],
    [FIRST_SEAT, 1100],
  ]),
  train('G3', '12:01', 3, '杭州东', [
    [SECOND_SEAT, 600],
    [FIRST_SEAT, 1200],
  ]),
  train('K1', '06:00', 9.5, '杭州', [[HARD_SEAT, 99]]),
];

async function resultsOf(data: unknown[]): Promise<TrainResults> {
  // Returns the same array each time, so a test can change what the next search finds.
  const query = async () => data;
  TestBed.configureTestingModule({ providers: [{ provide: CFHttpService, useValue: { query } }] });
  const journey = () => ({ fromPlaceId: '1', toPlaceId: '2', date: '2026-03-05' });
  // Needs an injection context, because the results get their services through `inject`.
  const results = TestBed.runInInjectionContext(() => new TrainResults(journey));
  await results.search();
  return results;
}

const numbersOf = ({ list }: TrainResults) => list.items.map(({ trainNo }) => trainNo);

it("leaves out trains that can't be booked, and keeps the others", async () => {
  // Four copies of G2, each with a different part set to null.
  const lacking = ['departurePlace', 'arrivalPlace', 'lowstPrice', 'tmcSeats'].map((key) => ({
    ...timetable[0],
    [key]: null,
  }));
  // An empty text and 0 both count as no price.
  const unpriced = [supplier('meiya', [[SECOND_SEAT, '']]), supplier('ctrip', [[SECOND_SEAT, 0]])];
  // Two copies of G3: one has no suppliers, the other has suppliers but no seat with a price.
  const unsold = [[], unpriced].map((tmcSeats) => ({ ...timetable[1], tmcSeats }));
  expect(numbersOf(await resultsOf([...lacking, ...unsold, timetable[2]]))).toEqual(['K1']);
});

it('searches again after the server has refused an order', async () => {
  const onSale = [...timetable];
  const results = await resultsOf(onSale);
  // Takes K1 off sale, so its absence later proves that a second search took place.
  onSale.pop();
  TestBed.inject(EventBus).publish(offerRefused);
  // The new search is started by the event and gives the test no promise to await.
  await vi.waitFor(() => expect(numbersOf(results)).toEqual(['G2', 'G3']));
});

it('sorts the seats of all suppliers by price, and keeps the sequence of equal prices', async () => {
  const tmcSeats = [
    supplier('meiya', [
      [FIRST_SEAT, '1000'],
      [SECOND_SEAT, '99.5'],
    ]),
    supplier('ctrip', [
      [SECOND_SEAT, 99.5],
      [HARD_SEAT, '200'],
    ]),
  ];
  const [found] = (await resultsOf([{ ...timetable[0], tmcSeats }])).list.items;
  const seats = found.tmcSeats.map(({ tmc, seatInfo }) => `${tmc} ${seatInfo.price.value}`);
  expect(seats).toEqual(['meiya 99.5', 'ctrip 99.5', 'ctrip 200', 'meiya 1000']);
  // `tmcsNum` counts the two suppliers, not the four seats. The lowest price stays at the 1000
  // that the server sent, although a seat costs 99.5.
  expect(found).toMatchObject({ tmcsNum: 2, lowstPrice: 1000 });
});

// An empty list and '0' both mean no restriction. The period until 12:00 still includes G2, which
// leaves at 12:00:30, but not G3 at 12:01. With first class only, G3 comes before G2 although its
// seat costs 1200 against 1100, because trains are sorted by their own lowest price, 600 against
// 1000. In the last row, K1 leaves from 杭州 but doesn't arrive at 北京南, so nothing meets both
// conditions.
it.each<[TrafficFilterPolicy, ETrafficSort, string[]]>([
  [{ trainSeat: [], trainTime: ['0'] }, ETrafficSort.DEPARTURE, ['K1', 'G2', 'G3']],
  [{}, ETrafficSort.DURATION, ['G3', 'G2', 'K1']],
  [{}, ETrafficSort.ARRIVAL, ['G3', 'K1', 'G2']],
  [{}, ETrafficSort.PRICE, ['K1', 'G3', 'G2']],
  [{ trainSeat: [`${FIRST_SEAT}`] }, ETrafficSort.PRICE, ['G3', 'G2']],
  [{ trainTime: ['06:00-12:00'] }, ETrafficSort.DEPARTURE, ['K1', 'G2']],
  [{ startStation: ['杭州', '杭州东'] }, ETrafficSort.DEPARTURE, ['K1', 'G3']],
  [{ startStation: ['杭州'], destinationStation: ['北京南'] }, ETrafficSort.DEPARTURE, []],
])('with the filter %j and the sort order %i, shows %j', async (policy, sort, numbers) => {
  const results = await resultsOf(timetable);
  // Sorting comes first here, so the expected sequences also show that a new filter keeps the sort
  // order.
  await results.sortList(sort);
  await results.changeFilterData(policy);
  expect(numbersOf(results)).toEqual(numbers);
  // The stations on offer come from the whole timetable, whatever the filter hides.
  expect(results.startStation).toEqual(['杭州西', '杭州东', '杭州']);
});

it('a train stays open after sorting; a new filter closes it and shows its hidden seats again', async () => {
  const results = await resultsOf(timetable);
  // Looked up again for each check, because a filter or a sort may put another object into the
  // list.
  const row = () => results.list.items.find(({ trainNo }) => trainNo === 'G3')!;
  await results.changeFilterData({ trainSeat: [FIRST_SEAT] });
  row().toggle = true;
  await results.sortList(ETrafficSort.PRICE);
  // One of the two seats is hidden, yet the lowest price is still 600, the price of the hidden
  // one.
  expect([row().toggle, row().tmcSeats.length, row().lowstPrice]).toEqual([true, 1, 600]);
  await results.changeFilterData({ trainSeat: ['0'] });
  expect([row().toggle, row().tmcSeats.length]).toEqual([false, 2]);
});
