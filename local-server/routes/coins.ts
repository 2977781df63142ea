import { ERR } from '@api/errors';
import { type Routes } from '../core/parts';
import { coinAccountOf } from '../data/coins';

export default {
  /** The coins of the person who asks. */
  'GET /api/v1/coin/account/:accountId': ({ db, login }, { params: { accountId } }) => {
    if (accountId !== login.accountId) throw ERR.FORBIDDEN();
    return coinAccountOf(db, accountId);
  },
} satisfies Routes;
