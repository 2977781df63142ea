import { Injectable, inject } from '@angular/core';
import { CfHttpService, type PayReply } from './cf-http.service';
import { HttpConfigService } from './http-config.service';
import { type PayRequest, type PayResult, type TradeRecord } from './trade';

/** The operations of the pay service. Each fails with the service's message, which may be empty. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly http = inject(CfHttpService);
  private readonly project = inject(HttpConfigService).projectName;

  async pay(request: PayRequest): Promise<PayResult> {
    return dataOf(await this.http.$httpPost<PayResult>(`${this.project}/pay`, request));
  }

  async getTradeRecord({ tradeId }: { tradeId: string }): Promise<TradeRecord> {
    return dataOf(await this.http.$httpPost<TradeRecord>(`${this.project}/getTradeRecord`, { tradeId }));
  }

  async getAccounts(): Promise<unknown> {
    return dataOf(await this.http.$httpGet(`${this.project}/getAccounts`));
  }

  /** A payment with real money at the main server. Alipay does not go this way, but through the host. */
  async orderPay(trade: object): Promise<unknown> {
    return dataOf(await this.http.$httpPost('/api/v1/pay/realMoney/trade', trade));
  }
}

function dataOf<T>({ code, msg, data }: PayReply<T>): T {
  if (code !== 200 || !data) throw new Error(msg);
  return data;
}
