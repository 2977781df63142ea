/*
 * Reads coin accounts and their records, and moves coins through `changeCoins`. An account is
 * looked up by its owner, a person's `accountId` or the company's id, while records refer to the
 * account's own id. `ownCoinAccount` links the two for the calls about records.
 */
import { ERR } from '@api/errors';
import { tradeType } from '@api/model/enums';
import { type Context } from '../access/context';
import { type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { changeCoins, coinAccountOf, ownCoinAccount, tradeRecord } from '../rules/coins';
import { coinChanges } from '../tables/coins';
import { staffs } from '../tables/staffs';

type Movement = HttpRequest<{ accountId?: string; amount: number; remark: string }>;

/**
 * The id from the request is only compared with the login's, so it can't select another person's
 * account.
 */
function personsAccount({ db, login }: Context, accountId: string) {
  if (accountId !== login.accountId) throw ERR.FORBIDDEN();
  return coinAccountOf(db, accountId);
}

/** Users see their own coins and those of their company. Only managers can move the company's coins. */
export default {
  'GET /api/v1/coin/account/:accountId': (context, { params }) => personsAccount(context, params['accountId']),

  'POST /api/v1/coin': (context, { body }: HttpRequest<{ accountId: string }>) =>
    personsAccount(context, body.accountId),

  'GET /api/v1/coin/company/:id': ({ db, company }, { params }) => {
    if (params['id'] !== company.id) throw ERR.FORBIDDEN();
    return coinAccountOf(db, company.id);
  },

  'GET /api/v1/coin/getTradeRecord/:id': (context, { params }) => {
    // The record has to be loaded first, since it tells which account it belongs to. The next call
    // is made for its check alone; its result isn't used.
    const change = context.db.table(coinChanges).need(params['id']);
    ownCoinAccount(context, change.coinAccountId);
    return tradeRecord(change);
  },

  'GET /api/v1/coin/getTradeRecords': (context, { query }) => {
    const where = { coinAccountId: ownCoinAccount(context, query.get('id')).id };
    // `offset` goes to the query as it is, without being multiplied by `limit` as a page number
    // would be.
    const range = { offset: Number(query.get('offset')) || 0, limit: Number(query.get('limit')) || 10 };
    return context.db
      .table(coinChanges)
      .find({ where, order: [['createdAt', 'desc']], ...range })
      .map(tradeRecord);
  },

  'POST /api/v1/coin/updateBalance': ({ db, manager: { companyId } }, { body: { amount, remark } }: Movement) => {
    // Written as a negation so that NaN and undefined, for which each comparison is false, are
    // refused along with zero and negative amounts.
    if (!(amount > 0)) throw ERR.INVALID_ARGUMENT('amount');
    changeCoins(db, companyId, tradeType.TOPUP, amount, remark);
    return coinAccountOf(db, companyId);
  },

  'POST /api/v1/coin/transferMoney': ({ db, manager: { companyId } }, { body }: Movement) => {
    const { accountId, amount, remark } = body;
    if (!(amount > 0)) throw ERR.INVALID_ARGUMENT('amount');
    // Limits the receivers to staff of the manager's company.
    if (!accountId || !db.table(staffs).first({ companyId, accountId })) throw ERR.FORBIDDEN();
    // The amount is positive in both calls, and the trade type gives the direction. If the
    // deduction throws, the award isn't reached.
    changeCoins(db, companyId, tradeType.DEDUCT, amount, remark);
    changeCoins(db, accountId, tradeType.AWARD, amount, remark);
    return coinAccountOf(db, companyId);
  },
} satisfies Routes;
