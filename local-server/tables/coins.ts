/*
 * Stores coin balances and the changes made to them. Each change points to its account through
 * `coinAccountId`, not to the owner.
 */
import { type tradeType } from '@api/model/enums';
import { table } from '../core/database';

export interface CoinAccount {
  /** The id of an account or a company. */
  ownerId: string;
  balance: number;
}

export interface CoinChange {
  coinAccountId: string;
  tradeType: tradeType;
  amount: number;
  remark: string;
}

export const coinAccounts = table<CoinAccount>('CoinAccount');

export const coinChanges = table<CoinChange>('CoinChange');
