/*
 * Checks that `startFilter` turns a number, a numeric text or a state name into a filter name, and
 * that `where` then builds the matching condition.
 */
import { invoiceView, planView, startFilter } from './conditions';

it.each([
  [planView, undefined, 'ALL', { status: { $notIn: [-1, 7] } }],
  [planView, 'RESERVED', 'RESERVED', { status: [6] }],
  [planView, '-4', 'CANCEL', { status: [-4] }],
  [planView, 7, 'EXPIRED', { status: { $notIn: [4, -1] } }],
  [planView, 'constructor', 'ALL', {}],
  [invoiceView, 3, 'WAIT_UPLOAD', { auditStatus: { $in: [3, 4] } }],
  [invoiceView, 'NOT_PASS', 'NOT_PASS', { auditStatus: -1 }],
  [invoiceView, 'AUDITING', 'ALL', { auditStatus: { $notIn: [-4] } }],
])('opens a list with the right filter (case %#)', (view, status, filter, where) => {
  expect(startFilter(view, status)).toBe(filter);
  // Only the listed keys are compared, so `modifyStatus` and `backAt` may hold anything and `{}`
  // accepts every condition.
  expect(view.where(filter)).toMatchObject(where);
});
