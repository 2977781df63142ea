import { type EPaymentMethod } from './payment-method';

export interface PayAccount {
  id: string;
  type: EPaymentMethod;
  name: string;
  /** 1 if the account can be used. */
  status: number;
}

export interface TradeRecord {
  /** The time limit for the payment starts at this date. Null means no limit. */
  createDate?: number | string | null;
  /** In fen, for one person. */
  amount: number;
  /** The company's accounts. */
  accounts?: PayAccount[] | null;
  personalAccounts?: PayAccount[] | null;
  payModes?: EPaymentMethod[] | null;
}

export interface PayRequest {
  tradeId: string;
  /** `payMode` is the `type` of the account, and `buyerId` its `id`, which is empty for Alipay. */
  payMode: EPaymentMethod;
  buyerId: string;
}

export interface PayResult {
  /** "TRADE_SUCCESS" and "WAIT_PAYEE_DELIVER" mean success. */
  tradeStatus?: string;
  /** Why the payment failed, as a text for the user. */
  tradeMsg?: string;
  /** The order as a text for Alipay. */
  aliPayPassBackParam?: string;
}

export interface AlipayOrder {
  payType: 'ALIPAY';
  payStr: string;
}
