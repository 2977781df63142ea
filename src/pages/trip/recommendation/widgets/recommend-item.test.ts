/*
 * Checks which heading an offer gets from its type and codes, and which numbers of minutes are
 * written as a duration.
 */
import { type RouteRecord } from '../solutions';
import { headOf } from './card-head';
import { DurationTimePipe } from './duration-time.pipe';

it.each([
  [1, { trafficType: 1, cabin: 3 }, ['plane', '头等舱']],
  [1, { trafficType: 0, cabin: 3 }, ['train', '二等座']],
  [1, { trafficType: 1, cabin: 11 }, ['plane', '']],
  [2, { roomType: '家庭房' }, ['hotel', '家庭房']],
  [1, { trafficType: 2, cabin: 3 }, undefined],
  [3, { trafficType: 1, cabin: 3 }, undefined],
])('shows a step of type %i with %j as %j', (type, route, expected) => {
  // The cast allows rows with just the fields that matter here; `name` isn't compared.
  const head = headOf({ type, route } as RouteRecord);
  expect(head && [head.kind, head.level]).toEqual(expected);
});

it.each([
  [135, '2小时15分'],
  [60, '1小时0分'],
  [1500, '25小时0分'],
  [0.5, '0小时0分'],
  [0, 0],
  [-5, -5],
  [undefined, undefined],
])('writes %s minutes as %s', (minutes, text) => {
  // `toBe` proves that 0, -5 and undefined come back as they are, not as text.
  expect(new DurationTimePipe().transform(minutes)).toBe(text);
});
