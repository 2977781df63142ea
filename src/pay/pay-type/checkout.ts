import { inject } from '@angular/core';
import { deepConvertObj } from '@shared/key-case';
import { LoadedRecord } from '@shared/loaded-record';
import { toYuan } from '@shared/money';
import { ChengfanPayService } from '../client/chengfan-pay.service';
import { EPaymentMethod } from '../client/payment-method';
import { type PayAccount, type PayRequest } from '../client/trade';
import { PayConfigService } from '../pay-config.service';
import { PaymentCountdown } from './pay-window';

export type Outcome = { isPaid: true } | { isPaid: false; message?: string };

const alipay: PayAccount = { id: '', type: EPaymentMethod.ALIPAY, name: '支付宝支付', status: 1 };

/** Alipay's codes for a payment that may have succeeded. The app then leads the user to the orders. */
const unknownResults = ['8000', '6004'];

export const isUsable = ({ status }: PayAccount) => status === 1;

const inCamelCase = <T>(reply: T) => deepConvertObj.deepConvertObjectKeysToCamelCase(reply) as T;

interface Trade {
  /** In yuan, for one person. */
  payAmount: number;
  /** Includes accounts that can't be used. */
  companyAccounts: PayAccount[];
  usableCompanyAccounts: PayAccount[];
  /** The user's own accounts, then Alipay, which only works on phones. */
  staffAccounts: PayAccount[];
}

/** Loads and pays a trade. Create this object in an injection context. */
export class Checkout {
  readonly tradeInfo = new LoadedRecord(() => this.read());
  /** The balance of the user's coins, in fen. */
  coin?: number;
  readonly window = new PaymentCountdown();

  private readonly client = inject(ChengfanPayService);
  private readonly host = inject(PayConfigService);

  constructor(private readonly tradeId: string) {}

  /** Rejects only if the request fails, not if the payment is refused. */
  async pay(request: PayRequest): Promise<Outcome> {
    const { tradeStatus, tradeMsg, aliPayPassBackParam: payStr } = inCamelCase(await this.client.cfPay(request));
    if (request.payMode !== EPaymentMethod.ALIPAY) {
      const isPaid = tradeStatus === 'TRADE_SUCCESS' || tradeStatus === 'WAIT_PAYEE_DELIVER';
      return isPaid ? { isPaid } : { isPaid, message: tradeMsg };
    }
    if (!payStr) return { isPaid: false, message: tradeMsg };
    const answer = await this.client.orderPay({ payType: 'ALIPAY', payStr });
    if (unknownResults.includes(answer)) throw Object.assign(new Error('支付结果未知'), { isUnanswered: true });
    return answer === '9000' ? { isPaid: true } : { isPaid: false };
  }

  private async read(): Promise<Trade> {
    const reply = await this.client.getTradeRecord({ tradeId: this.tradeId });
    const { createDate, amount, accounts, personalAccounts, payModes } = inCamelCase(reply);
    this.window.initTimer(createDate);
    // If the host app can't say whether Alipay works on this phone, the user may try it.
    const hasAlipay = await this.host.hasAlipay().catch(() => true);
    const companyAccounts = accounts ?? [];
    const ownAccounts = (personalAccounts ?? []).filter(isUsable);
    // Don't wait for the balance, which is only displayed. The pay service checks the balance itself.
    if (ownAccounts.length) void this.readCoin();
    return {
      payAmount: toYuan(amount || 0),
      companyAccounts,
      usableCompanyAccounts: companyAccounts.filter(isUsable),
      staffAccounts: [
        ...ownAccounts,
        ...(payModes?.includes(EPaymentMethod.ALIPAY) ? [{ ...alipay, status: hasAlipay ? 1 : 0 }] : []),
      ],
    };
  }

  private async readCoin(): Promise<void> {
    this.coin = (await this.host.getCurrentUser().catch(console.error))?.coin;
  }
}
