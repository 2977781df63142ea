/*
 * Checks when `Database.reset()` copies its snapshot of the samples and when it creates them
 * again. The system time is fake and stands still ten seconds before midnight in China, so only
 * the test moves it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Database, samplesOf, table } from './database';

interface Order {
  name: string;
  status: string;
}

const orders = table<Order>('Order');
const made = vi.fn(() => [{ id: '1', name: 'sample', status: 'open' }]);
/**
 * The step looks up the table when it runs, so after a reset it changes the restored copy.
 */
const samples = [
  samplesOf(orders, made, (db) => db.clock.after(60, () => db.table(orders).update('1', { status: 'closed' }))),
];

beforeEach(() => {
  vi.useFakeTimers();
  vi.setSystemTime('2024-02-27T23:59:50+08:00');
});
afterEach(() => {
  vi.useRealTimers();
});

test('a reset restores the sample records and their planned steps', () => {
  const db = new Database([orders] as never, samples as never, () => {});
  const all = () => db.table(orders).find();
  const start = all();
  for (let round = 0; round < 3; round++) {
    db.table(orders).create({ name: 'new', status: 'open' });
    // Moves only the database's clock past the step at 60 seconds; `Date.now()` stays, so the
    // snapshot doesn't age.
    db.clock.advance(61);
    expect(all()).toMatchObject([{ status: 'closed' }, { name: 'new' }]);
    db.reset();
    expect(all()).toEqual(start);
  }
  expect(made).toHaveBeenCalledTimes(1);

  // The dates of the samples are relative to today, so `reset()` creates new samples after midnight.
  vi.setSystemTime('2024-02-28T00:00:01+08:00');
  // The snapshot is 11 seconds old, below the maximum of 30, so only the change of day makes it
  // unusable.
  db.reset();
  expect(made).toHaveBeenCalledTimes(2);
});
