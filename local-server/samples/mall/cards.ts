/*
 * Builds paid mall orders and the cards bought with them, all for one staff member. Both sets are
 * mapped from `samples`, which gives an order and its card the same item, age and `orderId`.
 */
import { ECardStatus } from '../../../src/pages/coins/mall.enums';
import { samplesOf } from '../../core/database';
import { daysAgo, sampleId } from '../../core/samples';
import { daysValid } from '../../rules/mall/cards';
import { cards, mallOrders } from '../../tables/mall';
import { yunling } from '../people';
import { goodsSamples } from './goods';

const { NEW, USED, IN_USE } = ECardStatus;
const holder = sampleId('staff', yunling, '林晓舟');
/**
 * The names must equal those in `goodsSamples` exactly: an unknown name leaves `item` undefined
 * and the mapping fails. Ages run 2, 11, 20 and so on up to 47 days.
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
    item: goodsSamples.records().find((each) => each.name === name)!,
    orderId: sampleId('mallOrder', name),
    days: 2 + at * 9,
    status,
  }));

export const mallOrderSamples = samplesOf(mallOrders, () =>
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
 * A card ends `daysValid` days after its creation. Its status comes from the list, not from that
 * date.
 */
export const cardSamples = samplesOf(cards, () =>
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
