import { sharesFor } from '@shared/budget-shares';
import { sumMoney } from '@shared/money';
import { type DetailBudget, type TripBudgets } from '../../core/host-callbacks';

/** Amounts are rounded to the fen. The total is the sum of the items' prices and the allowance. */
export interface ShownBudgets {
  title: string;
  total: number;
  items: DetailBudget[];
  /** The part of the budget that isn't for bookings. */
  allowance: number;
}

export function shownBudgets({ totalPrice, travellerNum = 1, budgetList }: TripBudgets, people = 1): ShownBudgets {
  const items = budgetList.map((item) => ({
    ...item,
    price: sharesFor(people, item.price),
    dayPrice: item.dayPrice && String(sharesFor(people, Number(item.dayPrice))),
  }));
  const rest = budgetList.reduce((left, { price }) => left - price, totalPrice);
  const allowance = sharesFor(people, rest);
  return {
    title: people > 1 ? `${people}人总预算` : travellerNum > 1 ? '每人总预算' : '总预算',
    total: sumMoney([...items.map(({ price }) => price), allowance]),
    items,
    allowance,
  };
}
