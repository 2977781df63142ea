import { tradeType } from '@api/model/enums';
import { ERR } from '@api/errors';
import { formatDate, HOME_ZONE } from '@shared/dates';
import { sumMoney } from '@shared/money';
import { type Context } from '../access/context';
import { table, type Database, type Row } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { people, yunling } from './people';

/** The coins of a person or of a company. */
interface CoinAccount {
  /** Id of the login account or of the company. */
  ownerId: string;
  balance: number;
}

interface CoinChange {
  coinAccountId: string;
  tradeType: tradeType;
  amount: number;
  remark: string;
}

const traveller = '林晓舟';

export const coinAccounts = table<CoinAccount>('CoinAccount', () => [
  { id: sampleId('coinAccount', yunling), ownerId: sampleId('company', yunling), balance: 500000 },
  ...[...new Set(people.map(({ name }) => name))].map((name, at) => ({
    id: sampleId('coinAccount', name),
    ownerId: sampleId('account', name),
    balance: name === traveller ? 12680 : (at * 137) % 3000,
  })),
]);

const kinds: [tradeType, remark: string, amount: number][] = [
  [tradeType.AWARD, '差旅节省奖励', 320],
  [tradeType.TOPUP, '积分兑换', 500],
  [tradeType.DEDUCT, '兑换商品', 199],
  [tradeType.LOCK, '兑换商品冻结', 90],
  [tradeType.UNLOCK, '取消兑换解冻', 90],
];

export const coinChanges = table<CoinChange>('CoinChange', () =>
  Array.from({ length: 34 }, (_, at) => {
    const [type, remark, amount] = kinds[at % kinds.length];
    const id = sampleId('coinChange', at);
    const coinAccountId = sampleId('coinAccount', traveller);
    return { id, createdAt: daysAgo(at * 4), coinAccountId, tradeType: type, amount: amount + at, remark };
  }),
);

/** A person's account is opened when it is first asked for. */
export function coinAccountOf(db: Database, ownerId: string): Row<CoinAccount> {
  return db.table(coinAccounts).first({ ownerId }) ?? db.table(coinAccounts).create({ ownerId, balance: 0 });
}

/** Adds coins to an account, or takes them; refused when there are not enough. */
export function changeCoins(db: Database, ownerId: string, type: tradeType, amount: number, remark: string): void {
  const { id, balance } = coinAccountOf(db, ownerId);
  const after = sumMoney([balance, type < 0 ? -amount : amount]);
  if (after < 0) throw ERR.BALANCE_NOT_ENOUGH();
  db.table(coinAccounts).update(id, { balance: after });
  db.table(coinChanges).create({ coinAccountId: id, tradeType: type, amount, remark });
}

/** One page of an account's changes, newest first; pages count from 1. */
export function coinRecords(db: Database, coinAccountId: string, size = 10, page = 1) {
  const where = { coinAccountId };
  const found = db
    .table(coinChanges)
    .find({ where, order: [['createdAt', 'desc']], limit: size, offset: size * (page - 1) });
  return { list: found.map(tradeRecord), total: db.table(coinChanges).count(where) };
}

/** A change as the coin service writes it. */
export function tradeRecord({ id, createdAt, tradeType, amount, remark }: Row<CoinChange>) {
  const serial = String(parseInt(id.slice(0, 8), 16) % 1_000_000).padStart(6, '0');
  const tradeNo = formatDate(createdAt, 'YYYYMMDDHHmmss', HOME_ZONE) + serial;
  return { id, created_at: createdAt, tradeType, amount, remark, tradeNo };
}

/** The coin account of that id, if it is the caller's. */
export function ownCoinAccount({ db, login }: Context, id: string | null): Row<CoinAccount> {
  const account = db.table(coinAccounts).need(id);
  if (account.ownerId !== login.accountId) throw ERR.FORBIDDEN();
  return account;
}
