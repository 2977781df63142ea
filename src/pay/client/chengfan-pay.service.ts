import { Injectable, inject } from '@angular/core';
import { ConfigService, type PayClientHooks } from './config.service';
import { PaymentService } from './payment.service';
import { type AlipayOrder, type PayRequest, type PayResult, type TradeRecord } from './trade';

/** Used by the pay pages and the car pages. The pay service calls a payment a trade. */
@Injectable({ providedIn: 'root' })
export class ChengfanPayService {
  private readonly host = inject(ConfigService);
  private readonly payments = inject(PaymentService);

  /** Replaces all callbacks to the host app. Rejects if the URL of the picture folder can't be loaded. */
  async config(hooks: Partial<PayClientHooks>): Promise<void> {
    this.host.configure(hooks);
    this.host.imgUrl = await this.host.getImgSourceUrl();
  }

  /** Also resolves if the payment was refused, so check `tradeStatus`. */
  cfPay(request: PayRequest): Promise<PayResult> {
    return this.payments.pay(request);
  }

  getTradeRecord(trade: { tradeId: string }): Promise<TradeRecord> {
    return this.payments.getTradeRecord(trade);
  }

  // Nothing in the app uses this yet.
  getAccounts(): Promise<unknown> {
    return this.payments.getAccounts();
  }

  /** The result "9000" means that the user has paid. */
  orderPay(order: AlipayOrder): Promise<string> {
    return this.host.orderPay(order);
  }
}
