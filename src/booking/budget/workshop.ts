/*
 * Lists two workshop entries that open budget pages as modals, the second with made-up details of
 * one ticket price.
 */
import { line } from '@workshop/line';
import { modalDetailPage, reserveBudgetPage } from './pages';

export const lines = [
  line('预算示例', reserveBudgetPage, { as: 'modal' }),
  line('明细弹窗（空白）', modalDetailPage, {
    as: 'modal',
    params: () => ({
      type: 1,
      priceDetail: { title: '订单总价明细', priceList: [{ name: '票价', num: 553 }], passengerNum: 1, totalNum: 553 },
    }),
  }),
];
