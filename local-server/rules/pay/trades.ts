import { ERR } from '@api/errors';
import { randomBytes } from 'node:crypto';
import { EPaymentMethod } from '../../../src/pay/client/payment-method';
import { type Database, type Row, type Stored } from '../../core/database';
import { type Payment, type Trade, trades } from '../../tables/pay';
import { type Staff } from '../../tables/staffs';
import { accountsOf, balanceOf, charge } from './accounts';

interface Seller {
  paid(db: Database, trade: Row<Trade>): void;
  expired(db: Database, trade: Row<Trade>): void;
}

const sellers = new Map<string, Seller>();

/** `seller` handles payments for this purpose. Call `onTrade` at the top level of a file. */
export function onTrade(purpose: string, seller: Seller): void {
  sellers.set(purpose, seller);
}

const openSeconds = 5 * 60;

export type NewTrade = Pick<Trade, 'purpose' | 'subject' | 'payers' | 'amount' | 'persons'> & Partial<Stored>;

/** Creates a payment (trade) that is open for five minutes. */
export function openTrade(db: Database, trade: NewTrade): Row<Trade> {
  if (!Number.isSafeInteger(trade.amount) || trade.amount < 0) throw ERR.INVALID_ARGUMENT('amount');
  const createdAt = new Date();
  const endsAt = new Date(createdAt.getTime() + openSeconds * 1000);
  const opened = db.table(trades).create({ ...trade, createdAt, endsAt, status: 'WAIT_BUYER_PAY' });
  db.clock.after(openSeconds, () => {
    if (closeTrade(db, opened.id)) sellers.get(opened.purpose)?.expired(db, db.table(trades).need(opened.id));
  });
  return opened;
}

export function closeTrade(db: Database, id: string): boolean {
  if (db.table(trades).need(id).status !== 'WAIT_BUYER_PAY') return false;
  db.table(trades).update(id, { status: 'TRADE_CLOSED', endsAt: null });
  return true;
}

/** Undefined if the payment can still be made. */
export function tradeClosedReason({ status }: Trade): string | undefined {
  if (status === 'WAIT_BUYER_PAY') return undefined;
  return status === 'TRADE_CLOSED' ? '订单已关闭，请重新下单' : '该订单已支付，请勿重复支付';
}

/** Returns undefined after the payment, or the reason why it isn't possible. */
export function payFromAccount(db: Database, trade: Row<Trade>, staff: Staff, mode: string, accountId: string) {
  const { accounts, personalAccounts } = accountsOf(db, staff);
  const account = [...accounts, ...personalAccounts].find(({ id, type }) => id === accountId && type === mode);
  const total = trade.amount * trade.persons;
  const notOpen = tradeClosedReason(trade);
  if (notOpen) return notOpen;
  if (account?.status !== 1) return '该账户不可用，请选择其他支付方式';
  if (account.balance < total) return '账户余额不足，请选择其他支付方式';
  charge(db, account.id, total, trade.subject);
  markPaid(db, trade.id, { mode: account.type, accountId, isPersonal: personalAccounts.includes(account) });
  return undefined;
}

/** The text that the app passes to Alipay. The payment stays open until Alipay reports it. */
export function alipayOrderOf(db: Database, trade: Row<Trade>): string {
  if (trade.alipayOrder) return trade.alipayOrder;
  const alipayOrder = new URLSearchParams({
    out_trade_no: trade.id,
    subject: trade.subject,
    total_amount: ((trade.amount * trade.persons) / 100).toFixed(2),
    sign: randomBytes(16).toString('hex'),
  }).toString();
  db.table(trades).update(trade.id, { alipayOrder });
  return alipayOrder;
}

/**
 * Handles Alipay's report that `alipayOrder` was paid. Returns false if the order is unknown or its payment is no
 * longer open.
 */
export function paidByAlipay(db: Database, alipayOrder: string): boolean {
  const trade = db.table(trades).get(new URLSearchParams(alipayOrder).get('out_trade_no'));
  if (!trade || trade.alipayOrder !== alipayOrder || tradeClosedReason(trade)) return false;
  markPaid(db, trade.id, { mode: EPaymentMethod.ALIPAY, isPersonal: true });
  return true;
}

/**
 * Charges `fen` more to the account that has paid, or pays back a negative amount. Does nothing for payments through
 * Alipay.
 */
export function adjustTrade(db: Database, id: string, fen: number): void {
  const { payment, subject } = db.table(trades).need(id);
  if (!payment) throw ERR.CHANGE_STATUS();
  if (!payment.accountId) return;
  if (balanceOf(db, payment.accountId) < fen) throw ERR.BALANCE_NOT_ENOUGH();
  charge(db, payment.accountId, fen, `${subject}${fen < 0 ? '退款' : '补差价'}`);
}

function markPaid(db: Database, id: string, payment: Payment): void {
  const trade = db.table(trades).update(id, { status: 'WAIT_PAYEE_DELIVER', endsAt: null, payment });
  sellers.get(trade.purpose)?.paid(db, trade);
}
