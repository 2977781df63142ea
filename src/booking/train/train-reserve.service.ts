/*
 * Sends the requests of train booking and shapes the replies for the pages. The train list, the
 * order details and the history pass through format functions, while the order list and the result
 * of a new order are returned as they come. The two detail methods throw if the reply holds no
 * order, so their callers get a complete result or an error.
 */
import { Injectable, inject } from '@angular/core';
import { urlPath } from '@shared/url-path';
import { type JourneyQuery } from '../core/booking-search';
import { CFHttpService } from '../core/http/cf-http.service';
import type { OrderQuery } from '../orders';
import { type TrainOrderRequest } from './form/train-form';
import { type TrainReply, formatTrainList } from './list/train-replies';
import {
  type ReserveTrainDetail,
  type ReserveTrainOrderDetail,
  type TrainBookingReply,
  type TrainOrderHistoryItem,
  type TrainOrderReply,
  formatReserveTrainDetail,
  formatReserveTrainOrderDetail,
  orderHistoryListFormat,
} from './orders/train-order';
import { type TrainItem } from './train';

/**
 * Both lists are required here, so a caller has to say which statuses and types it wants.
 */
interface TrainOrderQuery extends OrderQuery {
  statusList: readonly number[];
  orderTypes: readonly string[];
}

/**
 * Both fields are optional, so a caller has to expect undefined for either.
 */
interface TrainOrders {
  totalelements?: number;
  list?: TrainBookingReply[];
}

@Injectable({ providedIn: 'root' })
export class TrainReserveService {
  private readonly http = inject(CFHttpService);

  /**
   * The reply can be null, and it goes to `formatTrainList` unchanged.
   */
  async getTrainList(search: JourneyQuery): Promise<TrainItem[]> {
    return formatTrainList(await this.http.query<TrainReply[] | null>(urlPath`/train/list`, search));
  }

  createTrainOrder(order: TrainOrderRequest): Promise<{ orderNo: string; tradeId: string }> {
    return this.http.change<{ orderNo: string; tradeId: string }>(urlPath`/train/order/create`, order);
  }

  getTrainOrderList(query: TrainOrderQuery): Promise<TrainOrders> {
    return this.http.query(urlPath`/train/order/list`, query);
  }

  async getReserveTrainDetail({ reserveNo }: { reserveNo: string }): Promise<ReserveTrainDetail> {
    const booking = await this.http.get<TrainBookingReply | null>(urlPath`/train/order/${reserveNo}`);
    // An empty reply and a booking without `masterOrderDetail` both count as not found.
    if (!booking?.masterOrderDetail) throw new Error('没有找到该订单');
    return formatReserveTrainDetail(booking);
  }

  async getReserveTrainOrderDetail({ reserveNo }: { reserveNo: string }): Promise<ReserveTrainOrderDetail> {
    const orders = await this.http.get<TrainOrderReply[] | null>(urlPath`/trainOrder/createOrderDetail/${reserveNo}`);
    // The service answers with an array, and the page shows its first order. Null and an empty
    // array both end in this error.
    if (!orders?.[0]) throw new Error('没有找到该订单');
    return formatReserveTrainOrderDetail(orders[0]);
  }

  async trainOrderHistoryList({ orderNo }: { orderNo: string }): Promise<TrainOrderHistoryItem[]> {
    return orderHistoryListFormat(
      await this.http.get<TrainOrderReply[] | null>(urlPath`/train/order/history/${orderNo}`),
    );
  }

  /** Tells the service that the user has read the result of a refund. */
  trainOrderisRead({ orderNo }: { orderNo: string }): Promise<unknown> {
    return this.http.mark(urlPath`/train/order/isRead/${orderNo}`);
  }
}
