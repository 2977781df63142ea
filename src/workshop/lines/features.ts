import { lines as coins } from '@pages/coins/workshop';
import { lines as company } from '@pages/company/workshop';
import { lines as home } from '@pages/home/workshop';
import { lines as login } from '@pages/login/workshop';
import { lines as application } from '@pages/trip/application/workshop';
import { lines as detail } from '@pages/trip/detail/workshop';
import { lines as expenses } from '@pages/trip/expenses/workshop';
import { lines as orders } from '@pages/trip/orders/workshop';
import { lines as recommendation } from '@pages/trip/recommendation/workshop';
import { lines as budget } from '../../booking/budget/workshop';
import { lines as entry } from '../../booking/entry/workshop';
import { lines as flight } from '../../booking/flight/workshop';
import { lines as booking } from '../../booking/gallery/workshop';
import { lines as hotel } from '../../booking/hotel/workshop';
import { lines as bookingOrders } from '../../booking/orders/workshop';
import { lines as train } from '../../booking/train/workshop';
import { lines as car } from '../../car/workshop';
import { lines as pay } from '../../pay/workshop';
import { type Line } from '../line';
import { lines as widgets } from './widgets';

/**
 * Developers open these pages here, because no link in the app leads to them. Each feature lists its own pages in
 * `workshop.ts`.
 */
export const features: { title: string; lines: readonly Line[] }[] = [
  { title: '登录', lines: login },
  { title: '首页', lines: home },
  { title: '出差申请', lines: application },
  { title: '行程详情', lines: detail },
  { title: '行程订单', lines: orders },
  { title: '路线推荐', lines: recommendation },
  { title: '票据报销', lines: expenses },
  { title: '企业管理', lines: company },
  { title: '积分和卡券', lines: coins },
  { title: '预订包', lines: booking },
  { title: '预订入口', lines: entry },
  { title: '预订预算', lines: budget },
  { title: '机票', lines: flight },
  { title: '火车票', lines: train },
  { title: '酒店', lines: hotel },
  { title: '预订订单', lines: bookingOrders },
  { title: '支付', lines: pay },
  { title: '用车', lines: car },
  { title: '控件', lines: widgets },
];
