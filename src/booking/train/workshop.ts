/*
 * Lists workshop entries for train pages, two of which open an order by a fixed number.
 */
import { line } from '@workshop/line';
import { reserveTrainDetailPage, trainStationListPage } from './pages';

const mobile = '13800000002';

export const lines = [
  line('三人的火车票预订', reserveTrainDetailPage, { params: () => ({ orderNo: '8020000004' }), mobile }),
  line('待出票的火车票预订', reserveTrainDetailPage, { params: () => ({ orderNo: '8020000016' }), mobile }),
  line('经停信息', trainStationListPage),
];
