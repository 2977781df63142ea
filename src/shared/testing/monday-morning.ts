import { vi } from 'vitest';

// Every test file begins on the same Monday morning in China, so test results don't depend on the date, or on a
// midnight during the test.
const realNow = Date.now;
const shift = Date.parse('2027-03-01T10:00:00+08:00') - realNow();

Date.now = () => realNow() + shift;
const MondayDate = new Proxy(Date, {
  construct: (target, args, newTarget) => Reflect.construct(target, args.length ? args : [Date.now()], newTarget),
});
globalThis.Date = MondayDate;

// `vi.useRealTimers` would restore the real date.
const { useRealTimers } = vi;
vi.useRealTimers = () => {
  useRealTimers();
  globalThis.Date = MondayDate;
  return vi;
};
