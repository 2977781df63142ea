/*
 * Calls the pipes directly as plain objects, without Angular's test bed, since their constructors
 * need no injection.
 */
import { CallbackPipe, HotelPriceListPipe } from './lists.pipes';
import { CitySplicePipe, WordBreakPipe } from './names.pipes';
import { DurationTimePipe, WeekdayPipe } from './times.pipes';

// 9000 is 2 × 3600 + 30 × 60. Leftover seconds are dropped: 3599 gives 59 minutes. Zero, null and
// texts that aren't numbers come back unchanged.
it.each([
  [9000, '2小时30分'],
  ['3599', '0小时59分'],
  [0, 0],
  ['待定', '待定'],
  [null, null],
])('formats a duration of %j as %j', (seconds, text) => {
  expect(new DurationTimePipe().transform(seconds)).toBe(text);
});

// The length counts the characters kept before the "…", and is 4 by default. A separator at the
// cut is dropped too, so 经济舱、 becomes 经济舱….
it.each([
  ['北京首都', undefined, '北京首都'],
  ['北京首都机场', undefined, '北京首都…'],
  ['经济舱、头等舱', undefined, '经济舱…'],
  ['经济舱、头等舱', 6, '经济舱、头等…'],
  [null, undefined, null],
])('shortens %j to the length %j: %j', (text, length, shown) => {
  expect(new WordBreakPipe().transform(text, length)).toBe(shown);
});

it('shortens only city names of more than six characters, and shows the day of the week', () => {
  const cities = new CitySplicePipe();
  // `map` calls `transform` detached from its object, so the method can't use `this`.
  expect(['内蒙古自治区', '新疆维吾尔自治区'].map(cities.transform)).toEqual(['内蒙古自治区', '新疆维...自治区']);
  expect(['2024-05-05', ''].map(new WeekdayPipe().transform)).toEqual(['周日', '']);
});

it('filters and sorts lists without changing them', () => {
  // Sorting a frozen array in place would throw. The dates mix a `Date` with a number of
  // milliseconds, and both have to compare correctly.
  const nights = Object.freeze([
    { checkInDate: new Date('2025-01-01T00:00:00+08:00'), price: 2 },
    { checkInDate: new Date('2024-12-31T00:00:00+08:00').getTime(), price: 1 },
  ]);
  expect(new HotelPriceListPipe().transform(nights).map(({ price }) => price)).toEqual([1, 2]);
  expect(new CallbackPipe().transform(nights, ({ price }) => price > 1)).toEqual([nights[0]]);
  expect(new CallbackPipe().transform(undefined, () => true)).toEqual([]);
});
