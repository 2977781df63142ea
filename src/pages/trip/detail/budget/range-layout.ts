import { toFen } from '@shared/money';

/** The CSS `left` of each marker on the price line. Without a value, the marker is hidden. */
interface RangeLayout {
  low?: string;
  high?: string;
  budget: string;
}

/** The markers are 60px wide, so 30px centres them. */
const centred = (percent: number) => `calc(${percent}% - 30px)`;

/** The price line runs from the lowest to the highest price, or to the budget if that is outside this range. */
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
