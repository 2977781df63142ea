import { toFen } from '@shared/money';

/** Left edges on the line, as CSS writes them. A marker without one is hidden. */
interface RangeLayout {
  low?: string;
  high?: string;
  budget: string;
}

/** Half the width of the budget's bubble and of the high end. */
const centred = (percent: number) => `calc(${percent}% - 30px)`;

/** The line runs over the range; where the budget lies outside, it runs on to the budget, and that end moves inwards. */
export function layOut(lowest: number, highest: number, price: number): RangeLayout {
  const [low, high, budget] = [lowest, highest, price].map(toFen);
  const percent = (part: number, whole: number) => Math.ceil((part * 100) / whole);
  const isSpan = low !== high;
  if (budget > high) {
    return { low: '0%', high: isSpan ? centred(percent(high - low, budget - low)) : undefined, budget: centred(100) };
  }
  if (budget < low) {
    const moved = isSpan ? `${percent(low - budget, high - budget)}%` : undefined;
    return { low: moved, high: centred(100), budget: 'calc(0% - 20px)' };
  }
  return { low: '0%', high: centred(100), budget: centred(isSpan ? percent(budget - low, high - low) : 50) };
}
