/*
 * Presents money accounts and coin accounts as one kind of payment account, so that payments can
 * list, check and charge them alike. An account id is looked up among the money accounts first and
 * otherwise has to belong to a coin account.
 */
import { tradeType } from '@api/model/enums';
import { EPaymentMethod } from '../../../src/pay/client/payment-method';
import { type Database } from '../../core/database';
import { coinAccounts } from '../../tables/coins';
import { moneyAccounts, type PayAccount } from '../../tables/pay';
import { type Staff } from '../../tables/staffs';
import { changeCoins, coinAccountOf } from '../coins';

const { CORP_CFCOIN } = EPaymentMethod;

export function accountsOf(db: Database, { companyId, accountId }: Staff) {
  // Company and personal coins share one type, so only the id and the list they are in tell them
  // apart. A payment counts as personal if its account comes from `personalAccounts`.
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

/** A negative amount is paid back. Check first that the balance is sufficient. */
export function charge(db: Database, accountId: string, fen: number, remark: string): void {
  const money = db.table(moneyAccounts).get(accountId);
  if (money) {
    db.table(moneyAccounts).update(accountId, { balance: money.balance - fen });
  } else if (fen) {
    // Coins take a direction and a positive amount: -500 becomes a TOPUP of 500. Zero never gets
    // here.
    const { ownerId } = db.table(coinAccounts).need(accountId);
    changeCoins(db, ownerId, fen > 0 ? tradeType.DEDUCT : tradeType.TOPUP, Math.abs(fen), remark);
  }
}
