import { type EPaymentMethod } from './payment-method';

export interface PayAccount {
  id: string;
  type: EPaymentMethod;
  name: string;
  /** 1: it can be used. */
  status: number;
}

export interface TradeRecord {
  /** Milliseconds or a text. Null where the trade has no time limit. */
  createDate?: number | string | null;
  /** In fen, for one person. */
  amount: number;
  /** The company's. */
  accounts?: PayAccount[] | null;
  personalAccounts?: PayAccount[] | null;
  payModes?: EPaymentMethod[] | null;
}

export interface PayRequest {
  tradeId: string;
  /** The `type` of the account that pays, and its `id`, which is empty for Alipay. */
  payMode: EPaymentMethod;
  buyerId: string;
}

export interface PayResult {
  /** "TRADE_SUCCESS" and "WAIT_PAYEE_DELIVER" mean paid. */
  tradeStatus?: string;
  /** Tells the user why the trade is not paid. */
  tradeMsg?: string;
  /** The order text for Alipay. */
  aliPayPassBackParam?: string;
}

export interface AlipayOrder {
  payType: 'ALIPAY';
  payStr: string;
}
