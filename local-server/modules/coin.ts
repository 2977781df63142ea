import { type Operations } from '../core/parts';
import { coinAccountOf, coinRecords } from '../data/coins';

export default {
  getCoinAccountByAccountId: ({ db }, { accountId }: { accountId: string }) => coinAccountOf(db, accountId),

  getCoinTradeRecords: ({ db }, { id, index, size }: { id: string; index: number; size: number }) =>
    coinRecords(db, id, size, index),
} satisfies Operations;
