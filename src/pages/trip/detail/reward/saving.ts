import { type Yuan, multiplyMoney, sumMoney, toFen } from '@shared/money';

/** `scoreRatio` is the traveller's share of the savings. A coin is worth 0.01 yuan. */
export function rewardText({ budget, expenditure }: { budget: Yuan; expenditure: Yuan }, scoreRatio = 0): string {
  const saveNum = sumMoney([budget, -Number(expenditure ?? 0)]);
  if (saveNum <= 0) return '该行程无节省，没有获得奖励';
  return `该行程节省${saveNum}元，获得奖励${multiplyMoney(toFen(saveNum), scoreRatio)}帆币`;
}
