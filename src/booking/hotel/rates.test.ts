/*
 * Checks how the nights of a rate become prices, texts and the decision whether the rate can be
 * booked. `rateOf` fills in just a few fields of a rate, hence the cast. Amounts appear both as
 * numbers and as texts, because the functions have to cope with either.
 */
import { type HotelRateItem, type HotelRoom } from './client/hotel';
import { breakfastOf, canBook, cancellationRule, getHotelPrice, lowAverage, lowPrice, stayPrice } from './rates';

/**
 * Makes one night per value, starting on 2031-03-01. Later nights get 9 breakfasts, so a function
 * that reads the wrong night gives a wrong result.
 */
const rateOf = (values: (number | string | null)[], breakfastCount: number | string = 0) =>
  ({
    dailayHotelRoomInfo: values.map((value, at) => ({
      dailayDate: `2031-03-0${at + 1}`,
      dailayCurrencyWithTax: { value },
      breakfastCount: at ? 9 : breakfastCount,
    })),
  }) as HotelRateItem;

it("shows the cheapest night of a room's first rate unchanged, and keeps the nights in their sequence", () => {
  const rate = rateOf(['1000', '999.50', 1200]);
  // The first rate has no price and is skipped. The third is cheaper at 400, but the second
  // already has a price. Compared as texts, '1000' would come before '999.50'.
  expect(lowPrice({ items: [rateOf([null]), rate, rateOf([400])] } as HotelRoom)).toBe('999.50');
  expect(getHotelPrice(rate).map(({ price }) => price)).toEqual(['1000', '999.50', 1200]);
  expect([rateOf([]), rateOf([null, '0.00'])].map(lowAverage)).toEqual([undefined, undefined]);
});

// One night without a price, or with a price of 0, blocks the whole rate. The empty list needs its
// own check, because `every` is true for it.
it.each([
  [true, [388, '400'], true],
  [false, [388], false],
  [true, [388, null], false],
  [true, [0], false],
  [true, [], false],
])('a rate that is for sale (%s) at %j per night can be booked: %s', (available, values, isSold) => {
  expect(canBook({ ...rateOf(values), available })).toBe(isSold);
});

it('adds up the prices of all nights, if they are known', () => {
  expect([rateOf(['1000', '999.50', 1200]), rateOf([])].map((rate) => stayPrice(getHotelPrice(rate)))).toEqual([
    3199.5,
    undefined,
  ]);
});

it('shows the number of breakfasts for the first night', () => {
  expect([rateOf([2, 1], '0'), rateOf([2, 1], 2), rateOf([])].map(breakfastOf)).toEqual(['无早', '2份', '']);
});

const [start, end] = [new Date('2031-03-06T12:00:00+08:00'), new Date('2031-03-07T18:00:00+08:00')];

// The end date wins over the start date, and the sentence about the fee appears only if the first
// penalty has a price.
it.each<[Partial<HotelRateItem>, string]>([
  [{ cancelPenaltyEndDate: end }, ''],
  [{ allowsReturn: true, penalties: [{ price: { value: 388 } }] }, '不可取消'],
  [{ allowsReturn: true, cancelPenaltyStartDate: start, penalties: [{}] }, '03月06日 12:00 前可免费取消修改'],
  [
    {
      allowsReturn: true,
      cancelPenaltyStartDate: start,
      cancelPenaltyEndDate: end,
      penalties: [{ price: { value: 388 } }],
    },
    '03月07日 18:00 前可免费取消修改，若未入住或过时取消修改将收取您首日房费RMB388。',
  ],
])('shows the rules for cancelling (%#)', (rate, rule) => {
  expect(cancellationRule(rate as HotelRateItem)).toBe(rule);
});
