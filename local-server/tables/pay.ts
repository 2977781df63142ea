import { type EPaymentMethod } from '../../src/pay/client/payment-method';
import { table } from '../core/database';

/** Something that pays trades. */
export interface PayAccount {
  id: string;
  type: EPaymentMethod;
  name: string;
  /** 1: it can be used. */
  status: number;
  /** In fen, or in coins: a coin pays a fen. Of a credit account, what is left of its limit. */
  balance: number;
}

/** The money of companies. Coins stand in their own ledger. */
export const moneyAccounts = table<Omit<PayAccount, 'id'> & { companyId: string }>('MoneyAccount');

type TradeStatus = 'WAIT_BUYER_PAY' | 'WAIT_PAYEE_DELIVER' | 'TRADE_CLOSED';

/** What somebody is asked to pay, and how it was paid. */
export interface Trade {
  /** What is sold, as named to `whenTraded`. */
  purpose: string;
  /** Stands in the ledger of coins. */
  subject: string;
  /** Staff ids of those who may pay. */
  payers: string[];
  /** In fen, for one person; all are charged. */
  amount: number;
  persons: number;
  status: TradeStatus;
  /** Only while it is open. */
  endsAt: Date | null;
  payment?: Payment;
  /** The text with which the app was sent to Alipay. */
  alipayOrder?: string;
}

export interface Payment {
  mode: EPaymentMethod;
  /** None for Alipay. */
  accountId?: string;
  /** The person's own money or coins. */
  isPersonal: boolean;
}

export const trades = table<Trade>('PayTrade');
