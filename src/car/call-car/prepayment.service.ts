import { Injectable, inject } from '@angular/core';
import { isUnanswered, reasonOr } from '@shared/error-text';
import { Refusal } from '@shared/refusal';
import { GivenUp } from '@shared/work';
import { ChengfanPayService } from '../../pay/client/chengfan-pay.service';
import { EPaymentMethod } from '../../pay/client/payment-method';
import { type PayResult } from '../../pay/client/trade';

/** Pays a new order in advance, with the company's credit account or else with its funds. */
@Injectable({ providedIn: 'root' })
export class PrepaymentService {
  private readonly client = inject(ChengfanPayService);

  /**
   * Resolves with undefined after a successful payment, or with an error text for the user. Rejects if no reply
   * arrives.
   */
  async pay(tradeId: string): Promise<string | undefined> {
    let refusal = '获取企业授信账户失败！';
    const record = await this.client.getTradeRecord({ tradeId }).catch((error) => {
      // The user has already seen a message about the missing reply, so show no refusal.
      if (error instanceof GivenUp) throw error;
      refusal = reasonOr(refusal)(error);
      return null;
    });
    const accounts = record?.accounts;
    if (!accounts) return refusal;
    const first = (mode: EPaymentMethod) => accounts.find(({ type }) => type === mode);
    const account = first(EPaymentMethod.CREDIT_ACCOUNT) ?? first(EPaymentMethod.CORP_FINANCE);
    if (!account) return '企业暂未开通授信支付！';

    const payment = { tradeId, payMode: account.type, buyerId: account.id };
    const result = await this.client.cfPay(payment).catch((error): PayResult => {
      // Without a reply, the payment may have succeeded, so don't report a refusal.
      if (isUnanswered(error)) throw error;
      return { tradeMsg: reasonOr('')(error) };
    });
    if (result.tradeStatus === 'WAIT_PAYEE_DELIVER') return undefined;
    return reasonOr('订单支付失败！')(new Refusal('', result.tradeMsg ?? ''));
  }
}
