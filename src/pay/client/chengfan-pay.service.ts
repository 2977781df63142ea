import { Injectable, inject } from '@angular/core';
import { ConfigService, type PayClientHooks } from './config.service';
import { PaymentService } from './payment.service';
import { type AlipayOrder, type PayRequest, type PayResult, type TradeRecord } from './trade';

/** The pay client: reads and pays trades, for the pay screens and for the car package. It shows nothing itself. */
@Injectable({ providedIn: 'root' })
export class ChengfanPayService {
  private readonly host = inject(ConfigService);
  private readonly payments = inject(PaymentService);

  /** Replaces all hooks at once; the last call wins. They stay in force when the folder of pictures can't be read. */
  async config(hooks: Partial<PayClientHooks>): Promise<void> {
    this.host.configure(hooks);
    this.host.imgUrl = await this.host.getImgSourceUrl();
  }

  /** A refused payment is a result, not a failure: read its `tradeStatus`. */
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

  /** Asks the host, not the pay service. "9000" means paid. */
  orderPay(order: AlipayOrder): Promise<string> {
    return this.host.orderPay(order);
  }
}
