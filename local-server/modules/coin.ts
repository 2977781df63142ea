/*
 * Reads coin accounts and their trade records, after tying the request to the caller's own
 * account.
 */
import { ERR } from '@api/errors';
import { type Operations } from '../access/operations';
import { coinAccountOf, coinRecords, ownCoinAccount } from '../rules/coins';

export default {
  getCoinAccountByAccountId({ db, login }, { accountId }: { accountId: string }) {
    if (accountId !== login.accountId) throw ERR.FORBIDDEN();
    return coinAccountOf(db, accountId);
  },

  // `coinRecords` takes `size` before `index`, the reverse of the request's order.
  getCoinTradeRecords: (context, { id, index, size }: { id: string; index: number; size: number }) =>
    coinRecords(context.db, ownCoinAccount(context, id).id, size, index),
} satisfies Operations;
