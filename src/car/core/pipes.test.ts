import { MobilePipe, PhonePipe, TimeFormatPipe, UppercasePipe } from './pipes';
import { clockText } from './times';

const cfTime = new TimeFormatPipe();

it.each([
  [new MobilePipe(), '13812345678', '138*****678'],
  [new PhonePipe(), '138123456789', '138-1234-5678'],
  [new PhonePipe(), '13812', '138-12-'],
  [new PhonePipe(), null, null],
  [new UppercasePipe(), 'a', 'A'],
  [new UppercasePipe(), 'ab', 'ab'],
  [cfTime, '2026-03-01T23:30:00+01:00', '2026-03-02T06:30:00+08:00'],
  [cfTime, '', ''],
])('%o shows %j as %j', (pipe, value, text) => {
  expect(pipe.transform(value)).toBe(text);
});

it(`reads a picked time in the app's time zone, even if the text ends in "Z"`, () => {
  const moment = new Date('2026-03-01T09:05:00+08:00');
  expect(new Date(cfTime.transform('2026-03-01T09:05:00Z')!)).toEqual(moment);
});

it('formats minutes and seconds without the hours', () => {
  expect([5900, 3_599_000, 3_601_000, -4000].map(clockText)).toEqual(['00:05', '59:59', '00:01', '59:56']);
});
