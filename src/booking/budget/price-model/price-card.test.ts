/*
 * Checks the text of price cards for bookings, refunds and changes. Each row of the table names a
 * case, gives a breakdown and expects the whole card as one string, so a missing, extra or
 * reordered line fails the case. The last test covers the order of the nights and the side effect
 * on the caller's list.
 */
import { type PriceBreakdown } from '../../core/prices';
import { priceCard } from './price-card';

/**
 * Joins the note, the lines and the totals with ' | ' in the order of the card. A group's total
 * follows its own lines, so a refund shows two totals, one in the middle and one at the end.
 */
function shown(breakdown: PriceBreakdown): string {
  const { note, groups } = priceCard(breakdown);
  const lines = groups.flatMap(({ lines, total }) => (total ? [...lines, total] : lines));
  return [note ?? [], lines.map(({ label, amount, times = '' }) => `${label} ${amount}${times}`)].flat().join(' | ');
}

/**
 * These amounts add up: (1200.5 + 70) x 2 = 2541, so the card needs no line for other fees. A
 * payPrice of 2561 leaves ¥20.
 */
const fees = { ticketPrice: 1200.5, tax: 70, peopleNum: 2, payPrice: 2541 };
/**
 * 16:00 UTC on the day before is midnight at UTC+8, so `night(5, 280)` is 03月05日 there but still
 * 03月04日 in UTC. The expected dates depend on that offset.
 */
const night = (day: number, price: number) => ({ checkInDate: Date.UTC(2027, 2, day - 1, 16), price });

test.each<[string, PriceBreakdown, string]>([
  [
    'a flight',
    { priceType: 0, tripType: 'plane', priceDetail: fees },
    '票价 ¥1200.5x2人 | 机建+燃油 ¥70x2人 | 订单总支出 ¥2541',
  ],
  [
    'a train whose price is unknown',
    { priceType: 0, tripType: 'train', priceDetail: { ...fees, ticketPrice: 0, payPrice: NaN } },
    '票价 待确认 | 订单总支出 待确认',
  ],
  [
    'a stay with a total',
    { priceType: 0, tripType: 'hotel', hotelPriceList: [night(5, 280)], customerNum: 2, totalPrice: 560 },
    '03月05日 ¥280x2间 | 订单总支出 ¥560',
  ],
  ['a stay without anything', { priceType: 0, tripType: 'hotel' }, '0晚'],
  [
    'a flight with an extra fee that has no line of its own',
    { priceType: 0, tripType: 'plane', priceDetail: { ...fees, payPrice: 2561 } },
    '票价 ¥1200.5x2人 | 机建+燃油 ¥70x2人 | 其他费用 ¥20 | 订单总支出 ¥2561',
  ],
  [
    'the refund of a flight',
    {
      priceType: 1,
      tripType: 'plane',
      priceDetail: { ticketPrice: 750, tax: 80, poundage: 75, payPrice: 75, return: 755 },
    },
    '退票手续费(收取) ¥75 | 订单总支出 ¥75 | ' +
      '应退票价 ¥750 | 应退税费（燃油+机建） ¥80 | 应收退票手续费 -¥75 | 应退票款 ¥755',
  ],
  [
    'the refund of a flight that the user had changed before',
    { priceType: 1, tripType: 'plane', priceDetail: { poundage: 75, payPrice: 175, return: 755 } },
    '改签手续费(已收不退) ¥100 | 退票手续费(收取) ¥75 | 订单总支出 ¥175 | ' +
      '应收退票手续费 -¥75 | 其他费用 ¥830 | 应退票款 ¥755',
  ],
  ['the refund of a train without amounts', { priceType: 1, tripType: 'train' }, '订单总支出 待确认 | 应退票款 待确认'],
  [
    'the refund of a room in its history',
    { priceType: 1, tripType: 'hotel', isHistory: true, priceDetail: { roomPrice: 480, poundage: 30, return: 450 } },
    '应退房费 ¥480 | 应收退订手续费 -¥30 | 应退票款 ¥450',
  ],
  [
    'a change',
    { priceType: 2, tripType: 'plane', priceDetail: { ticketPrice: 870, tax: 80, poundage: 75, payPrice: 123 } },
    '应收差价（票价+税费） ¥48 | 应收本次改签手续费 ¥75 | 改签费用 ¥123',
  ],
  [
    'a changed ticket with everything that was paid for it',
    { priceType: 2, tripType: 'plane', priceDetail: { ticketPrice: 870, tax: 80, poundage: 75, payPrice: 1025 } },
    '票价 ¥870 | 机建+燃油 ¥80 | 改签手续费 ¥75 | 订单总支出 ¥1025',
  ],
  [
    'a change whose cost is unknown',
    { priceType: 2, tripType: 'plane', priceDetail: { ticketPrice: 870, poundage: 75 } },
    '应收本次改签手续费 ¥75 | 改签费用 待确认',
  ],
])('%s', (_name, breakdown, lines) => {
  expect(shown(breakdown)).toBe(lines);
});

// A `customerNum` of 0 counts as one room, hence x1间.
test("the nights are sorted by date, also in the caller's own list", () => {
  const hotelPriceList = [night(7, 300), night(5, 280), night(6, 290)];
  expect(shown({ priceType: 0, tripType: 'hotel', hotelPriceList, customerNum: 0 })).toBe(
    '3晚 | 03月05日 ¥280x1间 | 03月06日 ¥290x1间 | 03月07日 ¥300x1间',
  );
  // Compares the array passed in, not the card, so sorting a copy would fail here.
  expect(hotelPriceList.map(({ price }) => price)).toEqual([280, 290, 300]);
});
