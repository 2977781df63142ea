import { inject } from '@angular/core';
import { deepConvertObj } from '@shared/key-case';
import { toYuan } from '@shared/money';
import { ChengfanPayService } from '../client/chengfan-pay.service';
import { EPaymentMethod } from '../client/payment-method';
import { type PayAccount, type PayRequest } from '../client/trade';
import { PayConfigService } from '../pay-config.service';
import { PayWindow } from './pay-window';

export type Outcome = { isPaid: true } | { isPaid: false; message?: string };

const alipay: PayAccount = { id: '', type: EPaymentMethod.ALIPAY, name: '支付宝支付', status: 1 };

const isUsable = ({ status }: PayAccount) => status === 1;

const inCamelCase = <T>(reply: T) => deepConvertObj.deepConvertObjectKeysToCamelCase(reply) as T;

/** A trade as the payment screen needs it: what it costs, what can pay it, and the paying. Make it where `inject` works. */
export class Checkout {
  /** In yuan, for one person; nothing before it is known. */
  payAmount?: number;
  /** Whatever their status. */
  companyAccounts: PayAccount[] = [];
  usableCompanyAccounts: PayAccount[] = [];
  /** The person's own accounts, then Alipay. */
  readonly staffAccounts: PayAccount[] = [];
  /** The balance of the person's coins. */
  coin?: number;
  readonly window = new PayWindow();
  /** The trade could not be read, so there is neither an amount nor an account. */
  hasFailed = false;

  private readonly client = inject(ChengfanPayService);
  private readonly host = inject(PayConfigService);

  /** What was read before a failure stays. */
  async load(tradeId: string): Promise<void> {
    this.hasFailed = false;
    const reply = await this.client.getTradeRecord({ tradeId }).catch((error: unknown) => {
      this.hasFailed = true;
      throw error;
    });
    const tradeInfo = inCamelCase(reply);
    this.window.initTimer(tradeInfo.createDate);
    this.payAmount = toYuan(tradeInfo.amount || 0);
    this.companyAccounts = tradeInfo.accounts ?? [];
    this.usableCompanyAccounts = this.companyAccounts.filter(isUsable);
    const ownAccounts = (tradeInfo.personalAccounts ?? []).filter(isUsable);
    this.staffAccounts.push(...ownAccounts);
    if (tradeInfo.payModes?.includes(EPaymentMethod.ALIPAY)) this.staffAccounts.push(alipay);
    // Whether they suffice is for the service to say.
    if (ownAccounts.length) this.coin = (await this.host.getCurrentUser().catch(console.error))?.coin;
  }

  /** A refusal is an outcome; only a request that fails rejects. */
  async pay(request: PayRequest): Promise<Outcome> {
    const { tradeStatus, tradeMsg, aliPayPassBackParam: payStr } = inCamelCase(await this.client.cfPay(request));
    if (request.payMode !== EPaymentMethod.ALIPAY) {
      const isPaid = tradeStatus === 'TRADE_SUCCESS' || tradeStatus === 'WAIT_PAYEE_DELIVER';
      return isPaid ? { isPaid } : { isPaid, message: tradeMsg };
    }
    if (!payStr) return { isPaid: false, message: tradeMsg };
    const answer = await this.client.orderPay({ payType: 'ALIPAY', payStr });
    return answer === '9000' ? { isPaid: true } : { isPaid: false };
  }
}
