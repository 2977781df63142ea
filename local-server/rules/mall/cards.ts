import { ERR, ERROR_CODE_C } from '@api/errors';
import { tradeType } from '@api/model/enums';
import { ECardStatus } from '../../../src/pages/coins/mall.enums';
import { type Database, type Row } from '../../core/database';
import { daysAgo } from '../../core/samples';
import { cards, goods, type MallOrder, mallOrders } from '../../tables/mall';
import { type Staff } from '../../tables/staffs';
import { changeCoins } from '../coins';

/** Vouchers expire after this number of days. */
export const daysValid = 90;
/** A redeemed voucher counts as used after this time. */
const secondsToOpen = 20;

function ownOrder(db: Database, staff: Row<Staff>, id: string): Row<MallOrder> {
  const order = db.table(mallOrders).need(id);
  if (order.staffId !== staff.id) throw ERR.FORBIDDEN();
  return order;
}

export function payOrder(db: Database, staff: Row<Staff>, id: string): void {
  const order = ownOrder(db, staff, id);
  if (order.isPaid) throw ERR.FORBIDDEN();
  const item = db.table(goods).need(order.goodsId);
  changeCoins(db, staff.accountId!, tradeType.DEDUCT, order.payPrice, `兑换${item.name}`);
  db.table(mallOrders).update(id, { isPaid: true });
  db.table(goods).update(item.id, { sold: item.sold + 1 });
}

export function issueCard(db: Database, staff: Row<Staff>, orderId: string): void {
  const { isPaid, goodsId } = ownOrder(db, staff, orderId);
  if (!isPaid) throw ERR.FORBIDDEN();
  if (db.table(cards).first({ orderId })) return;
  const goodsName = db.table(goods).need(goodsId).name;
  db.table(cards).create({
    userId: staff.id,
    orderId,
    goodsId,
    goodsName,
    endDate: daysAgo(-daysValid),
    status: ECardStatus.NEW,
  });
}

export function useCard(db: Database, staff: Row<Staff>, id: string, remark: string): void {
  const { userId, status, endDate } = db.table(cards).need(id);
  if (userId !== staff.id || status !== ECardStatus.NEW) throw ERR.FORBIDDEN();
  if (endDate < new Date()) throw new ERROR_CODE_C(ERR.INVALID_ARGUMENT.code, '该卡券已过期');
  db.table(cards).update(id, { status: ECardStatus.IN_USE, remark });
  db.clock.after(secondsToOpen, () => db.table(cards).update(id, { status: ECardStatus.USED }));
}
