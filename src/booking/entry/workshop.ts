/*
 * Lists two booking pages for the workshop, the first with parameters.
 */
import { line } from '@workshop/line';
import { myOrderListPage, reserveTypePage } from './pages';

export const lines = [
  line('开始预订', reserveTypePage, { params: () => ({ type: 'plane' }) }),
  line('订单卡片样例', myOrderListPage),
];
