/*
 * Tests the order, cancelling, stopping and resetting of steps planned on a `Clock`. Fake timers
 * are switched on before each new clock is made, so no real time passes. Steps write their names
 * into `done`, which shows what ran and in which order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Clock } from './clock';

let clock: Clock;
let done: string[];
const plan = (seconds: number, name: string) => clock.after(seconds, () => done.push(name));

beforeEach(() => {
  vi.useFakeTimers();
  clock = new Clock();
  done = [];
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('steps run in the order of their times, unless they are cancelled', () => {
  plan(5, 'late');
  // `after` returns a function that cancels the step, called here at once.
  plan(1, 'cancelled')();
  plan(2, 'early');
  // 90 days are 7,776,000,000 ms, more than the 2,147,483,647 that `setTimeout` can take; a longer
  // delay would fire almost immediately.
  plan(90 * 24 * 3600, 'next season');
  vi.advanceTimersByTime(4999);
  expect(done).toEqual(['early']);
  vi.advanceTimersByTime(1);
  expect(done).toEqual(['early', 'late']);
});

test('a stopped clock only moves when it is advanced, and continues from there after its start', () => {
  clock.stop();
  // Steps planned inside a step count from its time, 3, not from 5, where the advance ends:
  // `second` is due at 6 and `third` at 13. After the start at 6, `third` is therefore 7 seconds
  // away.
  clock.after(3, () => {
    plan(3, 'second');
    plan(10, 'third');
  });
  vi.advanceTimersByTime(60_000);
  clock.advance(5);
  expect(done).toEqual([]);
  clock.advance(1);
  expect(done).toEqual(['second']);

  clock.start();
  vi.advanceTimersByTime(6999);
  expect(done).toEqual(['second']);
  vi.advanceTimersByTime(1);
  expect(done).toEqual(['second', 'third']);
});

test("a failed step doesn't stop the others, and a reset removes all planned steps", () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  clock.after(1, () => JSON.parse('{'));
  plan(1, 'next');
  plan(2, 'forgotten');
  vi.advanceTimersByTime(1000);
  clock.stop();
  clock.reset();
  // `new` runs without a call of `start`, so a reset also sets a stopped clock going again.
  plan(3, 'new');
  vi.advanceTimersByTime(5000);
  expect(done).toEqual(['next', 'new']);
});
