import { vi } from 'vitest';

// So that neither the date nor a midnight decides on a test, every file begins on the same Monday morning in China,
// from which the time runs on.
const realNow = Date.now;
const shift = Date.parse('2027-03-01T10:00:00+08:00') - realNow();

Date.now = () => realNow() + shift;
const MondayDate = new Proxy(Date, {
  construct: (target, args, newTarget) => Reflect.construct(target, args.length ? args : [Date.now()], newTarget),
});
globalThis.Date = MondayDate;

// This would bring today back.
const { useRealTimers } = vi;
vi.useRealTimers = () => {
  useRealTimers();
  globalThis.Date = MondayDate;
  return vi;
};
