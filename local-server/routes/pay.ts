import { ERR } from '@api/errors';
import { EPaymentMethod } from '../../src/pay/client/payment-method';
import { type Context } from '../access/context';
import { open, type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { accountsOf } from '../rules/pay/accounts';
import { alipayOrderOf, paidByAlipay, payFromAccount, tradeClosedReason } from '../rules/pay/trades';
import { type PayAccount, trades } from '../tables/pay';

interface PayRequest {
  tradeId: string;
  payMode: string;
  buyerId: string;
}

export default {
  'POST /chengfan-pay/trade/getTradeRecord': (context, { body }: HttpRequest<{ tradeId: string } | undefined>) => {
    const { id, status, createdAt, amount } = ownTrade(context, body?.tradeId);
    const { accounts, personalAccounts } = offeredAccounts(context);
    const modes = [...accounts, ...personalAccounts].map(({ type }) => type);
    return {
      ...{ tradeId: id, tradeStatus: status, createDate: createdAt.getTime(), amount, accounts, personalAccounts },
      payModes: [...new Set(modes), EPaymentMethod.ALIPAY],
    };
  },

  'GET /chengfan-pay/trade/getAccounts': (context) => offeredAccounts(context),

  /**
   * The reply to a refused payment must not contain the trade's status. Otherwise, a second payment for a paid order
   * would look successful in the app.
   */
  'POST /chengfan-pay/trade/pay': (context, { body }: HttpRequest<PayRequest | undefined>) => {
    const { db, staff } = context;
    const trade = ownTrade(context, body?.tradeId);
    const { payMode, buyerId } = body!;
    const isAlipay = payMode === EPaymentMethod.ALIPAY;
    const tradeMsg = isAlipay ? tradeClosedReason(trade) : payFromAccount(db, trade, staff, payMode, buyerId);
    if (tradeMsg) return { tradeStatus: 'PAY_REFUSED', tradeMsg };
    if (isAlipay) return { tradeStatus: trade.status, aliPayPassBackParam: alipayOrderOf(db, trade) };
    return { tradeStatus: db.table(trades).need(trade.id).status };
  },

  /** For the fake phone in tests: reports a payment in place of Alipay. */
  'POST /_control/alipay': open(({ db }, { body }: HttpRequest<{ order: string }>) => paidByAlipay(db, body.order)),
} satisfies Routes;

function ownTrade({ db, staff }: Context, id?: string) {
  const trade = db.table(trades).need(id);
  if (!trade.payers.includes(staff.id)) throw ERR.FORBIDDEN();
  return trade;
}

/** Leaves out the balances, because travellers may not see those of the company. */
function offeredAccounts({ db, staff }: Context) {
  const { accounts, personalAccounts } = accountsOf(db, staff);
  const shown = ({ id, type, name, status }: PayAccount) => ({ id, type, name, status });
  return { accounts: accounts.map(shown), personalAccounts: personalAccounts.map(shown) };
}
