/*
 * Reads existing flight orders from the service and sends the user's decisions about them. The
 * reading methods hand each flight to `CityClocksService.setFlight` and wait for it before they
 * format or return anything, so the later steps work on flights that have been through it. The
 * formatters in `order-formats` then shape the two detail replies, while list entries go through
 * `applyAnswer`. Missing lists are accepted, but a failed request rejects the returned promise.
 */
import { Injectable, inject } from '@angular/core';
import { urlPath } from '@shared/url-path';
import { CFHttpService } from '../../core/http/cf-http.service';
import { CityClocksService } from '../../core/city-clocks.service';
import { type OrderPage, type OrderQuery } from '../../orders';
import { applyAnswer } from './fare-answers';
import { type BookingReply, type OrderReply, formatReserveDetail, formatReserveOrderDetail } from './order-formats';
import {
  type PlaneOrderDetail,
  type PlaneOrderEntry,
  type PlaneOrderHistoryItem,
  type PlaneReserveDetail,
} from './plane-orders';

/** The list leaves out replaced tickets and refused requests. Only an order's history shows them. */
const listed = { statusList: [0, 2, 3, 4, 5, 6, 8, 10, 21, 24, 25], orderTypes: ['order', 'change', 'return'] };

/** Requests about existing flight orders. `RefundService` requests refunds. */
@Injectable({ providedIn: 'root' })
export class PlaneOrderService {
  private readonly http = inject(CFHttpService);
  private readonly clocks = inject(CityClocksService);

  /**
   * Without `state`, the request asks for all statuses in `listed`. With `state` 2 it sends
   * `statusList: [2]`, because the last key of the spread wins, and keeps the same `orderTypes`.
   * The comparison is with undefined because 0 is a status too.
   */
  async getPlaneOrderList({ state, ...query }: OrderQuery): Promise<OrderPage<PlaneOrderEntry>> {
    const { list, totalelements } = await this.http.query<{ list?: PlaneOrderEntry[]; totalelements?: number }>(
      urlPath`/flight/order/list`,
      state === undefined ? { ...query, ...listed } : { ...query, ...listed, statusList: [state] },
    );
    // Handles all entries in parallel, and one failure rejects the whole page of the list. The
    // results are dropped, so this step counts on `setFlight` changing the entries themselves.
    await Promise.all((list ?? []).map(({ flightOrderDetailVm }) => this.clocks.setFlight(flightOrderDetailVm)));
    list?.forEach(applyAnswer);
    // `entries` stays undefined if the reply has no list. It isn't turned into an empty array.
    return { entries: list, total: totalelements };
  }

  /** Loads the order of one passenger. */
  async getReservePlaneOrderDetail({ reserveNo }: { reserveNo: string }): Promise<PlaneOrderDetail> {
    const order = await this.http.get<OrderReply>(urlPath`/flight/order/detail/${reserveNo}`);
    return formatReserveOrderDetail(await this.clocks.setFlight(order));
  }

  /** Loads the booking for all passengers. */
  async getReservePlaneDetail({ reserveNo }: { reserveNo: string }): Promise<PlaneReserveDetail> {
    const booking = await this.http.get<BookingReply>(urlPath`/flightOrder/${reserveNo}`);
    // Must finish before the formatter runs, because `formatReserveDetail` copies the times out of
    // this object.
    await this.clocks.setFlight(booking.flightOrderDetailVm);
    return formatReserveDetail(booking);
  }

  async planeOrderHistoryList({ orderNo }: { orderNo: string }): Promise<PlaneOrderHistoryItem[]> {
    const records = await this.http.get<PlaneOrderHistoryItem[] | null>(urlPath`/flight/order/history/${orderNo}`);
    // `Promise.all` keeps the order of the records as the service sent them. A null reply becomes
    // an empty history.
    return Promise.all((records ?? []).map((record) => this.clocks.setFlight(record)));
  }

  planeOrderisRead({ orderNo }: { orderNo: string }): Promise<unknown> {
    return this.http.mark(urlPath`/flight/order/isRead/${orderNo}`);
  }

  /** The user accepts the new price. `cancelTrafficOrder` refuses it. */
  confirmTrafficOrder(order: { orderNo: string }): Promise<{ status?: string }> {
    return this.http.change<{ status?: string }>(urlPath`/flight/order/confirm`, order);
  }

  cancelTrafficOrder(order: { orderNo: string }): Promise<{ status?: string }> {
    return this.http.change<{ status?: string }>(urlPath`/flight/order/cancel`, order);
  }
}
