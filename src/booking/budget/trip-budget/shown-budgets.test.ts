import { type TripBudgets } from '../../core/host-callbacks';
import { shownBudgets } from './shown-budgets';

/** Budgets of 100 for a journey, 400 for three nights and 60 as allowance, divided among the travellers. */
const shares = (travellerNum: number): TripBudgets => ({
  travellerNum,
  totalPrice: 560 / travellerNum,
  budgetList: [
    { type: 'OUTTRIP', detailId: 'out', price: 100 / travellerNum },
    { type: 'HOTEL', detailId: 'stay', price: 400 / travellerNum, dayPrice: String(400 / travellerNum / 3) },
  ],
});

it.each([
  ['one traveller', 1, 1, ['总预算', 560, [100, 400], '133.33', 60]],
  ['one of three', 3, 1, ['每人总预算', 186.66, [33.33, 133.33], '44.44', 20]],
  // The total isn't 3 × 186.66, because the amounts are only rounded after the multiplication.
  ['all three', 3, 3, ['3人总预算', 560, [100, 400], '133.33', 60]],
])('shows the budget of %s, with a total that is the sum of the rest', (_, travellers, people, expected) => {
  const { title, total, items, allowance } = shownBudgets(shares(travellers), people);
  expect([title, total, items.map(({ price }) => price), items[1].dayPrice, allowance]).toEqual(expected);
});
