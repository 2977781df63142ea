import { type TripQuery } from '@models/trip/trip-query';
import { type DestinationDefine, type TripDefine, defaultTrip } from '../trip-define';
import { problemsOf, hasRoute, totalOf, tripToQuery } from './trip-checks';
import { TripLocks } from './trip-locks';

const [home, a, b] = ['home', 'a', 'b'].map((id) => ({ id, name: id }));
const at = (day: number, hour: string) => `2030-05-${day}T${hour}:00:00`;
const stay = (day: number, differences: Partial<DestinationDefine> = {}): DestinationDefine => ({
  destinationPlace: day % 2 ? a : b,
  beginDate: at(day, '18'),
  endDate: at(day + 1, '09'),
  reason: '十'.repeat(10),
  ...differences,
});
const trip = (differences: Partial<TripDefine> = {}): TripDefine => ({
  ...defaultTrip(),
  origin: home,
  goBackPlace: home,
  destinationList: [stay(11)],
  feeCollected: { id: 'payer', name: '' },
  approveUser: { id: 'head' },
  newCostCenter: { id: 'centre' },
  ...differences,
});
const stays = (...destinationList: DestinationDefine[]) => ({ destinationList });
const tooShortOrLong = '事由内容需要在10-20字内';

describe('the checks of a trip', () => {
  it.each<[string, Partial<TripDefine>, string[]]>([
    ['nothing wrong', stays(stay(11), stay(12, { reason: ` ${'十'.repeat(20)} ` })), []],
    ['no payer, which comes first', { feeCollected: undefined, approveUser: undefined }, ['请选择部门/项目']],
    ['no approver', { approveUser: undefined, newCostCenter: undefined }, ['请选择审批人']],
    ['no cost centre', { newCostCenter: undefined, origin: a }, ['请选择结算中心']],
    ['no place', stays(stay(11, { destinationPlace: null }), stay(12)), ['第1个目的地：请填写出差目的地！']],
    ['one place twice', stays(stay(11), stay(13)), ['第2个目的地：不可与上一目的地相同！']],
    [
      'no time between stays',
      stays(stay(11), stay(12, { beginDate: at(12, '09') })),
      ['第2个目的地：出发时间不可早于上一目的地离开时间！'],
    ],
    [
      'nothing wrong where the next place is an hour behind',
      stays(
        stay(11, { destinationPlace: { ...a, timezone: 'Asia/Tokyo' } }),
        stay(12, { beginDate: at(12, '09'), destinationPlace: { ...b, timezone: 'Asia/Shanghai' } }),
      ),
      [],
    ],
    ['a stay without length', stays(stay(11, { endDate: at(11, '18') })), ['到达时间不可晚于离开时间！']],
    [
      'two bad reasons',
      stays(stay(11, { reason: '' }), stay(12, { reason: ' '.repeat(12) })),
      ['第1个目的地：事由不可为空', `第2个目的地：${tooShortOrLong}`],
    ],
    [
      '9 and 21 characters',
      stays(stay(11, { reason: '九'.repeat(9) }), stay(12, { reason: '多'.repeat(21) })),
      [`第1个目的地：${tooShortOrLong}`, `第2个目的地：${tooShortOrLong}`],
    ],
    ['a trip to its origin', { origin: a }, ['出差地点和出发地不能相同']],
    [
      'a return to the last stay, even without a return',
      { goBackPlace: a, round: false },
      ['最后一程出差地点和返回地不能相同'],
    ],
  ])('find %s', (_, differences, expected) => expect(problemsOf(trip(differences), true)).toEqual(expected));

  it('need no approver if there is an approval process, but need an origin for several destinations', () => {
    expect(problemsOf(trip({ approveUser: undefined }), false)).toEqual([]);
    const two = stays(stay(11), stay(12));
    const forms = [{ origin: null }, two, { ...two, origin: null }, stays()];
    expect(forms.map((form) => hasRoute(trip(form)))).toEqual([true, true, false, false]);
  });
});

describe('the query of a trip', () => {
  it('has the times in the time zone of each destination, and the reason as typed', () => {
    const destinationPlace = { ...a, timezone: 'Asia/Tokyo' };
    const reason = ' 拜访客户并洽谈合同细节 ';
    const [item] = tripToQuery(
      trip(stays(stay(11, { destinationPlace, reason, businessDistrict: '1,2' }))),
    ).destinationPlacesInfo;
    const [arrival, leaving] = [new Date('2030-05-11T18:00:00+09:00'), new Date('2030-05-12T09:00:00+09:00')];
    expect(item).toMatchObject({ leaveDate: arrival, latestArrivalDateTime: arrival, reason, businessDistrict: '1,2' });
    expect(item).toMatchObject({ goBackDate: leaving, earliestGoBackDateTime: leaving, reasonTemplateId: null });
  });

  it.each<[Partial<TripDefine>, object]>([
    [{}, { originPlace: 'home', goBackPlace: 'home', isRoundTrip: true, isNeedTraffic: true }],
    [{ round: false }, { originPlace: 'home', isRoundTrip: false, isNeedTraffic: true }],
    [
      { origin: null, goBackPlace: null },
      { originPlace: null, goBackPlace: null, isRoundTrip: false, isNeedTraffic: false },
    ],
  ])('has the right origin and return for %j', (differences, expected) => {
    const { originPlace, goBackPlace, isRoundTrip, destinationPlacesInfo } = tripToQuery(trip(differences));
    expect({ originPlace, goBackPlace, isRoundTrip, isNeedTraffic: destinationPlacesInfo[0].isNeedTraffic }).toEqual(
      expected,
    );
  });
});

it.each([
  [[100, '20.5'], 120.5],
  [[100, '-1', 50], -1],
  [[], 0],
])('adds the prices %j up to %d', (prices, total) => expect(totalOf(prices.map((price) => ({ price })))).toBe(total));

it('locks the past parts of a trip that has begun, but no field that was empty', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${at(13, '12')}+08:00`) });
  onTestFinished(() => void vi.useRealTimers());
  const form = {
    trip: trip(stays(stay(11), stay(12), stay(13))),
    approved: tripToQuery(trip(stays(stay(11), stay(12)))) as TripQuery | undefined,
  };
  const locks = new TripLocks(form);
  const ofStays = () =>
    form.trip.destinationList.map((each, position) => [locks.city(position), locks.leavingDayPassed(each)]);

  const ofFields = () => [locks.payer, locks.approver, locks.origin];
  expect([locks.tripBegun, ofFields(), ...ofStays()]).toEqual([
    true,
    [true, true, true],
    [true, true],
    [true, false],
    [false, false],
  ]);
  // 20:00 in China is still morning in New York, so an arrival at 18:00 has passed only in China.
  vi.setSystemTime(new Date(`${at(13, '20')}+08:00`));
  const [, , last] = form.trip.destinationList;
  expect(locks.arrivalPassed(last)).toBe(true);
  last.destinationPlace = { ...a, timezone: 'America/New_York' };
  expect(locks.arrivalPassed(last)).toBe(false);
  for (const chosen of [undefined, { id: 'chosen', name: '' }]) {
    Object.assign(form.trip, { feeCollected: chosen, approveUser: chosen, origin: chosen });
    expect(ofFields()).toEqual([false, false, false]);
  }
  // Neither a new trip nor one that begins later is locked, even if the form still has former times.
  for (const approved of [undefined, tripToQuery(trip(stays(stay(14))))]) {
    form.approved = approved;
    expect([locks.tripBegun, ...ofStays().flat()]).not.toContain(true);
  }
});
