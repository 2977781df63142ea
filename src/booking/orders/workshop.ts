/*
 * Lists entries that open single booking pages for trying them out. The payment entry first looks
 * up a suitable order on the server, while the others open one modal with different numbers.
 */
import { inject } from '@angular/core';
import { urlPath } from '@shared/url-path';
import { line } from '@workshop/line';
import { payTypePage } from '../../pay/pages';
import { CFHttpService } from '../core/http/cf-http.service';
import { EplaneOrderStatus } from '../core/order.enums';
import { contentDeclarePage } from './pages';

interface TrainBookings {
  list: { masterOrderDetail: { tradeId: string }; orderDetails: unknown[] }[];
}

/** A train booking for three people. The user can pay it for five minutes after the server's start. */
async function sampleBookingForThree() {
  // `inject` below runs before the first await, so this function must be called in an injection
  // context.
  const unpaid = { statusList: [EplaneOrderStatus.WAIT_CONFIRM] };
  const { list } = await inject(CFHttpService).query<TrainBookings>(urlPath`/train/order/list`, unpaid);
  // Exactly three details are needed to agree with `personNum: 3`. If no order matches, `order` is
  // undefined.
  const tradeId = list.find(({ orderDetails }) => orderDetails.length === 3)?.masterOrderDetail.tradeId;
  return {
    order: tradeId ? ({ tradeId, orderId: '', payMoney: 0, orderType: 'train', personNum: 3 } as const) : undefined,
  };
}

const notice = (title: string, num: number) =>
  line(title, contentDeclarePage, { params: () => ({ num }), as: 'modal' });

export const lines = [
  line('支付三张火车票', payTypePage, { params: sampleBookingForThree, mobile: '13800000002' }),
  notice('携带行李说明', 4),
  notice('火车票退票指南', 6),
  notice('升舱券', 7),
  notice('升房券', 8),
];
