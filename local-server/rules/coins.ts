/*
 * Keeps coin balances and the history behind them. `changeCoins` sets the new balance and adds a
 * row to the history, which `coinRecords` reads back page by page, in the form that `tradeRecord`
 * gives. Accounts come into being on first use, through `coinAccountOf`.
 */
import { ERR } from '@api/errors';
import { type tradeType } from '@api/model/enums';
import { formatDate, HOME_ZONE } from '@shared/dates';
import { sumMoney } from '@shared/money';
import { type Context } from '../access/context';
import { type Database, type Row } from '../core/database';
import { type CoinAccount, coinAccounts, type CoinChange, coinChanges } from '../tables/coins';

export function coinAccountOf(db: Database, ownerId: string): Row<CoinAccount> {
  return db.table(coinAccounts).first({ ownerId }) ?? db.table(coinAccounts).create({ ownerId, balance: 0 });
}

/** `type` decides whether coins are added or taken away. Throws if there aren't enough. */
export function changeCoins(db: Database, ownerId: string, type: tradeType, amount: number, remark: string): void {
  const { id, balance } = coinAccountOf(db, ownerId);
  // The sign of `type` sets the direction: with a balance of 30, an amount of 50 and a negative
  // type, the result is -20 and the change is refused below.
  const after = sumMoney([balance, type < 0 ? -amount : amount]);
  // This must be checked separately, because NaN < 0 is false and NaN would otherwise be stored as
  // the balance.
  if (!Number.isFinite(after)) throw ERR.INVALID_ARGUMENT('amount');
  if (after < 0) throw ERR.BALANCE_NOT_ENOUGH();
  db.table(coinAccounts).update(id, { balance: after });
  db.table(coinChanges).create({ coinAccountId: id, tradeType: type, amount, remark });
}

/** `page` counts from 1. */
export function coinRecords(db: Database, coinAccountId: string, size = 10, page = 1) {
  const where = { coinAccountId };
  // Newest first. Page 3 with size 10 skips 20 rows, while `total` counts the rows of all pages.
  const found = db
    .table(coinChanges)
    .find({ where, order: [['createdAt', 'desc']], limit: size, offset: size * (page - 1) });
  return { list: found.map(tradeRecord), total: db.table(coinChanges).count(where) };
}

/** The coin service returns a change of the coin balance in this form. */
export function tradeRecord({ id, createdAt, tradeType, amount, remark }: Row<CoinChange>) {
  // Derived from the row's id, so a record shows the same number each time. An id starting with
  // 0000002a gives 42, padded to 000042.
  const serial = String(parseInt(id.slice(0, 8), 16) % 1_000_000).padStart(6, '0');
  const tradeNo = formatDate(createdAt, 'YYYYMMDDHHmmss', HOME_ZONE) + serial;
  return { id, created_at: createdAt, tradeType, amount, remark, tradeNo };
}

export function ownCoinAccount({ db, login }: Context, id: string | null): Row<CoinAccount> {
  const account = db.table(coinAccounts).need(id);
  if (account.ownerId !== login.accountId) throw ERR.FORBIDDEN();
  return account;
}
