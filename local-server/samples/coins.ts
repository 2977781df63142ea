import { tradeType } from '@api/model/enums';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { coinAccounts, coinChanges } from '../tables/coins';
import { people, yunling } from './people';

const traveller = '林晓舟';

export const coinAccountSamples = samplesOf(coinAccounts, () => [
  { id: sampleId('coinAccount', yunling), ownerId: sampleId('company', yunling), balance: 500000 },
  ...[...new Set(people.map(({ name }) => name))].map((name, at) => ({
    id: sampleId('coinAccount', name),
    ownerId: sampleId('account', name),
    balance: name === traveller ? 12680 : (at * 137) % 3000,
  })),
]);

const kinds: [tradeType, remark: string, amount: number][] = [
  [tradeType.AWARD, '差旅节省奖励', 320],
  [tradeType.TOPUP, '积分兑换', 500],
  [tradeType.DEDUCT, '兑换商品', 199],
  [tradeType.LOCK, '兑换商品冻结', 90],
  [tradeType.UNLOCK, '取消兑换解冻', 90],
];

export const coinChangeSamples = samplesOf(coinChanges, () =>
  Array.from({ length: 34 }, (_, at) => {
    const [type, remark, amount] = kinds[at % kinds.length];
    const id = sampleId('coinChange', at);
    const coinAccountId = sampleId('coinAccount', traveller);
    return { id, createdAt: daysAgo(at * 4), coinAccountId, tradeType: type, amount: amount + at, remark };
  }),
);
