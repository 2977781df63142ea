/*
 * Builds coin accounts and their history so that the two agree. Balances are chosen first; the
 * history is then made to fit by computing each person's opening gift from the balance and the
 * other changes. One traveller has a long history, which includes the vouchers bought in the mall
 * samples, while the others have only the gift.
 */
import { tradeType } from '@api/model/enums';
import { sumMoney } from '@shared/money';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { type CoinChange, coinAccounts, coinChanges } from '../tables/coins';
import { goodsSamples } from './mall/goods';
import { mallOrderSamples } from './mall/cards';
import { people, yunling } from './people';

const traveller = '林晓舟';
/**
 * People can be listed more than once, but have one coin account per name.
 */
const names = [...new Set(people.map(({ name }) => name))];

/** Everybody has enough coins to buy something in the shop for reward coins. */
const balances = names.map((name, at) => (name === traveller ? 12680 : 1500 + ((at * 137) % 3000)));

/**
 * `balances` is matched to `names` by position, so both must keep the same order.
 */
export const coinAccountSamples = samplesOf(coinAccounts, () => [
  { id: sampleId('coinAccount', yunling), ownerId: sampleId('company', yunling), balance: 500000 },
  ...names.map((name, at) => ({
    id: sampleId('coinAccount', name),
    ownerId: sampleId('account', name),
    balance: balances[at],
  })),
]);

type Change = Pick<CoinChange, 'tradeType' | 'amount' | 'remark'> & { createdAt: Date };

/**
 * The amounts are starting values, which grow by 10 with each round through the list.
 */
const kinds: [tradeType, remark: string, amount: number][] = [
  [tradeType.UNLOCK, '取消兑换解冻', 90],
  [tradeType.LOCK, '兑换商品冻结', 90],
  [tradeType.AWARD, '差旅节省奖励', 320],
  [tradeType.TOPUP, '积分兑换', 500],
];

/** Includes the payments for the vouchers in `mall/cards.ts`. */
function travellersChanges(): Change[] {
  const goods = goodsSamples.records();
  const bought = mallOrderSamples.records().map(({ createdAt, goodsId, payPrice }) => ({
    createdAt: createdAt!,
    tradeType: tradeType.DEDUCT,
    amount: payPrice,
    remark: `兑换${goods.find(({ id }) => id === goodsId)!.name}`,
  }));
  // Entry 5, for example, is in the second round: it locks 90 + 10 = 100 coins and is dated 21
  // days ago. The last one is 105 days old.
  const others = Array.from({ length: 27 }, (_, at) => {
    const [type, remark, amount] = kinds[at % kinds.length];
    return { createdAt: daysAgo(1 + at * 4), tradeType: type, amount: amount + 10 * Math.floor(at / 4), remark };
  });
  return [...bought, ...others];
}

/** Each account starts with a gift of coins, so that all changes add up to the balance. */
export const coinChangeSamples = samplesOf(coinChanges, () =>
  names
    .flatMap((name, at) => {
      const since = name === traveller ? travellersChanges() : [];
      // Reverses the sign of each change: types below zero are added back, others taken off. With
      // a balance of 12680, a payment of 300 and an award of 320, the gift is 12660.
      const spent = since.map(({ tradeType: type, amount }) => (type < 0 ? amount : -amount));
      const gift = { tradeType: tradeType.AWARD, amount: sumMoney([balances[at], ...spent]), remark: '企业福利发放' };
      const coinAccountId = sampleId('coinAccount', name);
      // The gift is dated 200 days ago, before all of the 27 generated changes.
      return [...since, { ...gift, createdAt: daysAgo(200) }].map((change) => ({ ...change, coinAccountId }));
    })
    .map((change, at) => ({ id: sampleId('coinChange', at), ...change })),
);
