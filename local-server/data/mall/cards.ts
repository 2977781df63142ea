/*
 * Takes an order in the mall from payment to a used card. payOrder takes the coins and marks the
 * order as paid, issueCard turns a paid order into a card, and useCard starts the service, which a
 * timer completes. Each of them refuses orders or cards of somebody else. The sample orders and
 * cards come from one list, so their ids and dates agree.
 */
import { ERR } from '@api/errors';
import { tradeType } from '@api/model/enums';
import { type Database, type Row, table } from '../../core/database';
import { daysAgo, sampleId } from '../../core/samples';
import { changeCoins } from '../coins';
import { yunling } from '../people';
import { type Staff } from '../staffs';
import { goods } from './goods';

interface MallOrder {
  staffId: string;
  goodsId: string;
  /**
   * In coins. payOrder charges this amount and not the current price of the goods.
   */
  payPrice: number;
  isPaid: boolean;
}

/** What a paid order gives. */
export interface Card {
  /** Id of the holder's staff record. */
  userId: string;
  orderId: string;
  goodsId: string;
  goodsName: string;
  endDate: Date;
  status: number;
  remark?: string;
}

/**
 * A card goes from NEW to IN_USE to USED, so the numbers run 0, 2, 1 and can't be compared to see
 * how far it is.
 */
const [NEW, USED, IN_USE] = [0, 1, 2];
const daysValid = 90;
/** How long the mall's staff take to open the service behind a card. */
const secondsToOpen = 20;

const holder = sampleId('staff', yunling, '林晓舟');
/**
 * Each name has to match one of the sample goods exactly. The orders are 2, 11, 20 and so on up to
 * 47 days old.
 */
const samples = () =>
  (
    [
      ['星河视频会员月卡', NEW],
      ['晨屿咖啡中杯兑换券', NEW],
      ['麦禾烘焙 6 寸生日蛋糕券（含同城配送与定制贺卡）', NEW],
      ['手机话费充值 50 元', IN_USE],
      ['共享单车骑行月卡', USED],
      ['光年影城电影通兑券', USED],
    ] as const
  ).map(([name, status], at) => ({
    item: goods.samples().find((each) => each.name === name)!,
    orderId: sampleId('mallOrder', name),
    days: 2 + at * 9,
    status,
  }));

export const mallOrders = table<MallOrder>('MallOrder', () =>
  samples().map(({ item, orderId, days }) => ({
    id: orderId,
    createdAt: daysAgo(days),
    staffId: holder,
    goodsId: item.id!,
    payPrice: item.price,
    isPaid: true,
  })),
);

/**
 * A card ends 90 days after its order: the oldest, of 47 days ago, gets daysAgo(-43), which is 43
 * days ahead.
 */
export const cards = table<Card>('MallCard', () =>
  samples().map(({ item, orderId, days, status }) => ({
    id: sampleId('card', item.name),
    createdAt: daysAgo(days),
    userId: holder,
    orderId,
    goodsId: item.id!,
    goodsName: item.name,
    endDate: daysAgo(days - daysValid),
    status,
  })),
);

function ownOrder(db: Database, staff: Row<Staff>, id: string): Row<MallOrder> {
  const order = db.table(mallOrders).need(id);
  if (order.staffId !== staff.id) throw ERR.FORBIDDEN();
  return order;
}

export function payOrder(db: Database, staff: Row<Staff>, id: string): void {
  const order = ownOrder(db, staff, id);
  if (order.isPaid) throw ERR.FORBIDDEN();
  const item = db.table(goods).need(order.goodsId);
  // The coins go first: if this throws, the order stays unpaid and the sale isn't counted.
  changeCoins(db, staff.accountId!, tradeType.DEDUCT, order.payPrice, `兑换${item.name}`);
  db.table(mallOrders).update(id, { isPaid: true });
  db.table(goods).update(item.id, { sold: item.sold + 1 });
}

/** Once for a paid order; asking again does no harm. */
export function issueCard(db: Database, staff: Row<Staff>, orderId: string): void {
  const { isPaid, goodsId } = ownOrder(db, staff, orderId);
  if (!isPaid) throw ERR.FORBIDDEN();
  // A card in any state counts, so a used one isn't replaced.
  if (db.table(cards).first({ orderId })) return;
  const goodsName = db.table(goods).need(goodsId).name;
  db.table(cards).create({ userId: staff.id, orderId, goodsId, goodsName, endDate: daysAgo(-daysValid), status: NEW });
}

export function useCard(db: Database, staff: Row<Staff>, id: string, remark: string): void {
  const { userId, status } = db.table(cards).need(id);
  // A second call finds the card IN_USE and fails here, so the timer below starts once for a card.
  if (userId !== staff.id || status !== NEW) throw ERR.FORBIDDEN();
  db.table(cards).update(id, { status: IN_USE, remark });
  db.clock.after(secondsToOpen, () => db.table(cards).update(id, { status: USED }));
}
