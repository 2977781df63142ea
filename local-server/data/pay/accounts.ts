import { tradeType } from '@api/model/enums';
import { EPaymentMethod } from '../../../src/pay/client/payment-method';
import { table, type Database } from '../../core/database';
import { sampleId } from '../../core/samples';
import { changeCoins, coinAccountOf, coinAccounts } from '../coins';
import { hemu, yunling } from '../people';
import { type Staff } from '../staffs';

const { CREDIT_ACCOUNT, CORP_FINANCE, CORP_CFCOIN } = EPaymentMethod;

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
export const moneyAccounts = table<Omit<PayAccount, 'id'> & { companyId: string }>('MoneyAccount', () =>
  (
    [
      [yunling, CREDIT_ACCOUNT, '云岭智能差旅授信', 1, 500_000],
      [yunling, CORP_FINANCE, '云岭智能预存款', 1, 80_000],
      [yunling, CORP_FINANCE, '云岭智能旧预存款', 0, 0],
      [hemu, CORP_FINANCE, '禾木设计预存款', 1, 3000],
    ] as const
  ).map(([company, type, name, status, yuan]) => ({
    id: sampleId('moneyAccount', name),
    companyId: sampleId('company', company),
    ...{ type, name, status, balance: yuan * 100 },
  })),
);

/** What a member of staff can pay with: the company's accounts, and their own coins. */
export function accountsOf(db: Database, { companyId, accountId }: Staff) {
  const coins = (ownerId: string, name: string): PayAccount => {
    const { id, balance } = coinAccountOf(db, ownerId);
    return { id, type: CORP_CFCOIN, name, status: 1, balance };
  };
  const money = db.table(moneyAccounts).find({ where: { companyId } });
  return {
    accounts: [
      ...money.map(({ id, type, name, status, balance }): PayAccount => ({ id, type, name, status, balance })),
      coins(companyId, '企业帆币'),
    ],
    personalAccounts: [coins(accountId!, '帆币')],
  };
}

export function balanceOf(db: Database, accountId: string): number {
  return (db.table(moneyAccounts).get(accountId) ?? db.table(coinAccounts).need(accountId)).balance;
}

/** Takes fen from an account that holds as many; a negative amount gives them back. */
export function charge(db: Database, accountId: string, fen: number, remark: string): void {
  const money = db.table(moneyAccounts).get(accountId);
  if (money) {
    db.table(moneyAccounts).update(accountId, { balance: money.balance - fen });
  } else if (fen) {
    const { ownerId } = db.table(coinAccounts).need(accountId);
    changeCoins(db, ownerId, fen > 0 ? tradeType.DEDUCT : tradeType.TOPUP, Math.abs(fen), remark);
  }
}
