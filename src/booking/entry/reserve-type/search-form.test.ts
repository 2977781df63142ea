/*
 * Tests the messages, day ranges and city handling of the search form. Tables of cases fill a form
 * through `formWith`, which writes the fields directly, as the pickers would.
 */
import { type BookingKind } from '@shared/booking-kinds';
import { formatDate } from '@shared/dates';
import { type DayField, type EnteredSearch, SearchForm } from './search-form';

const [hangzhou, beijing] = [
  { id: '1', name: '杭州' },
  { id: '2', name: '北京' },
];

/**
 * The constructor runs before the fields are entered and fixes the last days from the clock. A
 * test that depends on the day must therefore set the clock before this call.
 */
function formWith(kind: BookingKind, entered: Partial<EnteredSearch> = {}): SearchForm {
  const form = new SearchForm(kind);
  Object.assign(form.search, entered);
  return form;
}

afterEach(() => void vi.useRealTimers());

// The first problem found decides the message. A check-in day doesn't count as the day of a train
// journey, and a hotel search ignores the departure city. The last case is a stay of one night
// across the end of February.
it.each<[BookingKind, Partial<EnteredSearch>, string]>([
  ['plane', {}, '请选择出发地'],
  ['train', { departCity: hangzhou }, '请选择目的地'],
  ['plane', { departCity: hangzhou, arriveCity: hangzhou }, '出发地与目的地不能相同'],
  ['train', { departCity: hangzhou, arriveCity: beijing, inDate: '2026-03-01' }, '请选择时间'],
  ['train', { departCity: hangzhou, arriveCity: beijing, date: '2026-03-01' }, 'ok'],
  ['hotel', {}, '请选择目的地'],
  ['hotel', { departCity: beijing, arriveCity: beijing, outDate: '2026-03-01' }, '请选择入住时间'],
  ['hotel', { arriveCity: beijing, inDate: '2026-03-01' }, '请选择离店时间'],
  ['hotel', { arriveCity: beijing, inDate: '2026-03-01', outDate: '2026-03-01' }, '离店时间应大于入住时间'],
  ['hotel', { arriveCity: beijing, inDate: '2026-02-28', outDate: '2026-03-01' }, 'ok'],
])('the check of a search for %s with %j returns %s', (kind, entered, msg) => {
  expect(formWith(kind, entered).checkSearch()).toEqual({ flag: msg === 'ok', msg });
});

// From 30 November, 29 days lead to 29 December. Three months would lead to 30 February, so the
// range ends on 28 February. A day already entered narrows the range of the other field, not its
// own.
it.each<[BookingKind, DayField, Partial<EnteredSearch>, string[]]>([
  ['plane', 'date', {}, ['2026-11-30', '2027-11-30']],
  ['train', 'date', {}, ['2026-11-30', '2026-12-29']],
  ['hotel', 'inDate', { inDate: '2026-12-05' }, ['2026-11-30', '2027-02-28']],
  ['hotel', 'inDate', { outDate: '2026-12-08' }, ['2026-11-30', '2026-12-08']],
  ['hotel', 'outDate', { outDate: '2026-12-08' }, ['2026-11-30', '2027-02-28']],
  ['hotel', 'outDate', { inDate: '2026-12-05' }, ['2026-12-05', '2027-02-28']],
])('for %s, the field %s with %j allows the days %j', (kind, field, entered, days) => {
  vi.setSystemTime(new Date('2026-11-30T15:00:00+08:00'));
  const { min, max } = formWith(kind, entered).rangeOf(field);
  // A limit is either a date object or a text, so both are formatted before they are compared.
  expect([min, max].map((day) => formatDate(day, 'YYYY-MM-DD'))).toEqual(days);
});

it('uses the code of a city without an id, and swaps the two cities even if one is empty', () => {
  const form = formWith('plane');
  form.setCity('arriveCity', { id: '', code: 'PEK', name: '北京', pinyin: 'beijing' });
  form.transCity();
  expect([form.search.departCity, form.search.arriveCity]).toEqual([
    { id: 'PEK', name: '北京' },
    { id: '', name: '' },
  ]);
});
