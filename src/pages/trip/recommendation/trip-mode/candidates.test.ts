import { type TrafficOffer, type TrafficPolicy } from '@models/recommendation/traffic-offer';
import { ETripType } from '@models/trip/trip.enums';
import { candidateOf, filtrate, sortsFor, stationName } from './candidates';

const agent = (name: string, fares: Record<string, number>) => ({
  name,
  cabins: Object.entries(fares).map(([name, price]) => ({ name, price })),
});

const at = (time: string) => `2027-06-${time}:00Z`;
const times = { departDateTime: at('02T01:00'), arrivalDateTime: at('03T02:05') };

const offers: TrafficOffer[] = [
  {
    ...{ ...times, type: 0, airline: 'G1' },
    agents: [agent('甲', { 一等座: 900, 二等座: 550 }), agent('乙', { 无座: 300 }), agent('乙', {}), agent('丙', {})],
  },
  {
    ...{ type: 1, airline: 'CA1', carry: 'CA', departDateTime: at('02T03:00'), arrivalDateTime: at('02T05:00') },
    agents: [agent('甲', { 经济舱: 200 })],
  },
  { ...times, type: 1, airline: 'unsold', carry: 'CA' },
  { ...times, type: 2 as number, airline: 'bus', agents: [agent('甲', { 二等座: 90 })] },
];

const candidates = offers.map((offer) =>
  candidateOf(offer, { timezone: 'Asia/Shanghai' }, { timezone: 'Asia/Tokyo' }, (name) => name !== '丙'),
);

it.each<[TrafficPolicy, string[]]>([
  [{}, ['G1', 'CA1']],
  [{ trafficType: [0] }, ['G1']],
  [{ trafficType: [] }, []],
  [{ airCompany: ['CA'] }, ['G1', 'CA1']],
  [{ airCompany: ['MU'] }, ['G1']],
  [{ airCompany: [] }, ['G1']],
  [{ trainSeat: ['商务座'] }, ['CA1']],
  [{ trainSeat: ['二等座'], cabin: ['头等舱'] }, ['G1']],
])('the policy %j allows %j', (policy, names) => {
  expect(filtrate(policy, candidates).map(({ airline }) => airline)).toEqual(names);
});

it('shows the lowest fare and all suppliers, even if the policy forbids them, and local times', () => {
  expect(filtrate({ trainSeat: ['二等座'] }, candidates)[0]).toMatchObject({
    agents: [agent('甲', { 二等座: 550 })],
    lowest: 300,
    agentsValid: ['甲', '乙'],
    departTime: '09:00',
    arrivalTime: '11:05',
    diffTime: '25小时5分',
  });
});

it('offers different sort orders for journeys and hotels', () => {
  const [train, flight] = candidates;
  const list = [
    { ...train, distance: 1, commentScore: 4 },
    { ...flight, distance: 2, commentScore: 5 },
  ];
  const firstBy = (kind: ETripType) =>
    Object.entries(sortsFor(kind)).map(([name, order]) => `${name} ${[...list].sort(order)[0].airline}`);
  expect(firstBy(ETripType.BACK_TRIP)).toEqual(['出发时间 G1', '到达时间 CA1', '价格排序 CA1']);
  expect(firstBy(ETripType.HOTEL)).toEqual(['价格排序 CA1', '距离排序 G1', '评分排序 CA1']);
});

it('shows the code and terminal of a station without a name', () => {
  expect(stationName({ code: 'PEK', port: 'T3' })).toBe('PEKT3');
  expect(stationName({ name: '首都机场', code: 'PEK', port: 'T3' })).toBe('首都机场');
});
