import { Injectable, inject } from '@angular/core';
import { type PackageReply, dataOf, recordOf } from '@shared/package-client';
import { Refusal } from '@shared/refusal';
import { urlPath } from '@shared/url-path';
import { CfHttpService } from './cf-http.service';
import { type PayRequest, type PayResult, type TradeRecord } from './trade';

const trades = urlPath`/chengfan-pay/trade`;

/** The requests reject with the service's message, which may be empty. */
@Injectable({ providedIn: 'root' })
export class PaymentService {
  private readonly http = inject(CfHttpService);

  async pay(request: PayRequest): Promise<PayResult> {
    return recordIn(await this.http.$httpPost<PayResult>(urlPath`${trades}/pay`, request));
  }

  async getTradeRecord({ tradeId }: { tradeId: string }): Promise<TradeRecord> {
    return recordIn(await this.http.$httpQuery<TradeRecord>(urlPath`${trades}/getTradeRecord`, { tradeId }));
  }

  async getAccounts(): Promise<unknown> {
    return recordIn(await this.http.$httpGet<object>(urlPath`${trades}/getAccounts`));
  }

  // Nothing in the app uses this yet.
  /** Sends a payment with real money to the pay service. `orderPay` of `ChengfanPayService` opens Alipay instead. */
  async orderPay(trade: object): Promise<unknown> {
    return recordIn(await this.http.$httpPost<object>(urlPath`/api/v1/pay/realMoney/trade`, trade));
  }
}

/** Throws if the reply is empty or has a `code`. Even the code 200 means that the pay service refused the request. */
function recordIn<Data extends object>(reply: PackageReply<Data>): Data {
  const record: { code?: unknown } = recordOf(dataOf(reply));
  if (record.code) throw new Refusal(reply.code, reply.msg);
  return reply.data;
}
