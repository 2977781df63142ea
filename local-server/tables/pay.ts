import { type EPaymentMethod } from '../../src/pay/client/payment-method';
import { table } from '../core/database';

export interface PayAccount {
  id: string;
  type: EPaymentMethod;
  name: string;
  /** 1: the account can be used. */
  status: number;
  /** In fen or coins, which have the same value. For a credit account, the rest of the limit. */
  balance: number;
}

/** Companies' accounts. Coins are in `coinAccounts`. */
export const moneyAccounts = table<Omit<PayAccount, 'id'> & { companyId: string }>('MoneyAccount');

type TradeStatus = 'WAIT_BUYER_PAY' | 'WAIT_PAYEE_DELIVER' | 'TRADE_CLOSED';

/** A request for payment, and how it was paid. */
export interface Trade {
  /** The kind of purchase, as registered with `onTrade`. */
  purpose: string;
  /** Describes the purchase in the history of a coin account. */
  subject: string;
  /** The staff ids of the people who may pay. */
  payers: string[];
  /** In fen, for one person. The payment covers all `persons`. */
  amount: number;
  persons: number;
  status: TradeStatus;
  /** The deadline for paying. Null if the trade is paid or closed. */
  endsAt: Date | null;
  payment?: Payment;
  /** The text that the app passes to Alipay. */
  alipayOrder?: string;
}

export interface Payment {
  mode: EPaymentMethod;
  /** Absent for Alipay. */
  accountId?: string;
  /** Whether the person paid with their own money or coins. */
  isPersonal: boolean;
}

export const trades = table<Trade>('PayTrade');
