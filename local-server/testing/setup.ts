import '@shared/testing/patient-waiting';

// Samples, timetables and prices follow the day. So that neither the date nor a midnight decides on a test, every
// file begins on the same Monday morning in China, from which the time runs on.
const RealDate = Date;
const shift = RealDate.parse('2027-03-01T10:00:00+08:00') - RealDate.now();
const now = () => RealDate.now() + shift;

globalThis.Date = new Proxy(RealDate, {
  construct: (target, args, newTarget) => Reflect.construct(target, args.length ? args : [now()], newTarget),
  get: (target, key) => (key === 'now' ? now : Reflect.get(target, key)),
});
