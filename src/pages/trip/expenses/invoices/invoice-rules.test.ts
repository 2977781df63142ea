import { EPayType } from '@models/trip/invoice.enums';
import { ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { feesAround, feesOfDetail, mayAdd, mayChange, paidPersonally, subsidyName } from './invoice-rules';

it.each<[keyof typeof ETripDetailStatus, add: boolean, change: boolean]>([
  ['WAIT_UPLOAD', true, true],
  ['WAIT_COMMIT', true, true],
  ['AUDIT_NOT_PASS', true, true],
  ['WAIT_RESERVE', true, false],
  ['CANCEL', true, false],
  ['AUDITING', false, false],
  ['COMPLETE', false, false],
])('an item in the state %s allows new invoices: %s, changes: %s', (name, add, change) => {
  expect([mayAdd(ETripDetailStatus[name]), mayChange(ETripDetailStatus[name])]).toEqual([add, change]);
});

it('offers the fee types of the item for a new invoice, and the list with the current type for an edit', () => {
  const kinds = (labels: object) => Object.keys(labels).join(' ');
  expect(kinds(feesOfDetail(ETripType.BACK_TRIP))).toBe('1 3 4 14 15 18 20');
  expect(kinds(feesOfDetail(ETripType.SUBSIDY))).toBe('7 9 10 99');
  expect(kinds(feesAround(17))).toBe('2 11 12 16 17 19 21');
  expect(kinds(feesAround(13))).toBe('5 13 22');
  for (const all of [feesOfDetail(ETripType.SPECIAL_APPROVE), feesAround(6)]) expect(Object.keys(all)).toHaveLength(23);
});

it.each([
  [EPayType.PERSONAL_PAY, '0.00', 800],
  [EPayType.PERSONAL_PAY, null, 800],
  [EPayType.PERSONAL_PAY, 120, 120],
  [EPayType.COMPANY_PAY, 0, 0],
])(
  'with pay type %s and a personal share of %s of 800 yuan, the traveller has paid %s',
  (payType, personalExpenditure, paid) => {
    expect(paidPersonally({ payType, personalExpenditure, expenditure: 800 })).toBe(paid);
  },
);

it('names an allowance by the last template with its id', () => {
  const budgetInfo = '{"templates":[{"id":"a","name":"餐补"},{"id":"a","name":"伙食补助"},{"name":"其他"}]}';
  expect(['a', 'b', undefined].map((id) => subsidyName(budgetInfo, id))).toEqual(['伙食补助', '', '']);
});
