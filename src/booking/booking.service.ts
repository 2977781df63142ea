import { Injectable, Injector, inject } from '@angular/core';
import { Navigation, type PageArgs, type PageHandle, type PageStack, fetchAhead, returnTo } from '@app/navigation';
import { appFile } from '@shared/app-file';
import { type BookingKind } from '@shared/booking-kinds';
import { whenIdle } from '@shared/when-idle';
import { type PaidOrder } from '../pay/pay-order';
import { BookingExit } from './core/booking-exit';
import { type BookingResult } from './core/booking-result';
import { type BookingSearchParams } from './core/booking-search';
import { ConfigService } from './core/config.service';
import { type HostCallbacks } from './core/host-callbacks';
import { HostConnection } from './core/host-connection';
import type { SummaryQuery } from './core/summaries/export-http.service';
import { type BookingOrderSummary } from './core/summaries/order-summary';
import { type TripOrder } from './core/summaries/trip-tickets';
import { type BookingPageKey, PagesMapService } from './pages';

const summaryFile = () => import('./core/summaries/export-http.service');
const paymentFile = () => import('../pay/pay-page.service');

/**
 * A method that opens a page resolves when the user leaves the booking pages with a result. Going back gives a result
 * only from a list of orders. The method never resolves if another method opens a page first.
 *
 * The page is pushed onto `stack`. With `asRoot`, the page replaces all pages of `stack`. Without a `stack`, the page
 * replaces all pages of the active stack.
 */
@Injectable({ providedIn: 'root' })
export class BookingService {
  private readonly config = inject(ConfigService);
  private readonly exit = inject(BookingExit);
  private readonly pages = inject(PagesMapService);
  private readonly navigation = inject(Navigation);
  private readonly injector = inject(Injector);
  private readonly connection = inject(HostConnection);

  /** Replaces the callbacks to the host app, also those of the pay pages. */
  async bookingConfig(host: HostCallbacks): Promise<void> {
    this.config.configure(host);
    // Not imported at the top of this file, because the host app's first page loads the file, which should stay small.
    const [{ PayPageService }, { ChengfanPayService }] = await Promise.all([
      import('../pay/pay-page.service'),
      import('../pay/client/chengfan-pay.service'),
    ]);
    const hooks = {
      getToken: host.getNewToken,
      getUserInfo: host.getUserInfo,
      getCurrentUser: host.getCurrentUserInfo,
      getCompanyAccounts: host.getUserInfo,
      getBaseData: host.getBaseData,
      getImgSourceUrl: () => this.getImgSourceUrl(),
      goHome: host.goHome,
      goOrderDetail: (order: PaidOrder) => this.goOrderDetail(order),
      hasAlipay: host.hasAlipay,
      orderPay: host.orderPay,
    };
    // `PayPageService.config` also sets the callbacks of `ChengfanPayService`, so `ChengfanPayService.config` must be
    // called second.
    void this.injector.get(PayPageService).config(hooks);
    void this.injector.get(ChengfanPayService).config(hooks);
  }

  /** Loads the code of these pages in idle time. */
  fetchAhead(...pages: BookingPageKey[]): void {
    whenIdle(() => this.connection.prepare());
    fetchAhead(...pages.map((key) => this.pages.getComponentByName(key)));
  }

  toReserveType(stack: PageStack | undefined, type: BookingKind): Promise<BookingResult> {
    return this.open(stack, false, this.pages.getComponentByName('reserve-type'), { type });
  }

  /** Opens a list with both flights and trains for an item of a trip. */
  trafficList(search: BookingSearchParams, stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('traffic-list'), search);
  }

  // Nothing in the app uses this yet.
  planeList(search: BookingSearchParams, stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('plane-list'), search);
  }

  trainList(search: BookingSearchParams, stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('train-list'), search);
  }

  hotelList(search: BookingSearchParams, stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('hotel-list'), search);
  }

  planeOrderList(stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('plane-order-list'));
  }

  trainOrderList(stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('train-order-list'));
  }

  hotelOrderList(stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('hotel-order-list'));
  }

  // Nothing in the app uses this yet.
  planeOrderDetail(orderNo: string, stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('reserve-order-detail'), { orderNo });
  }

  // Nothing in the app uses this yet.
  trainOrderDetail(orderNo: string, stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('reserve-train-order-detail'), { orderNo });
  }

  // Nothing in the app uses this yet.
  hotelOrderDetail(orderNo: string, stack?: PageStack, asRoot = false): Promise<BookingResult> {
    return this.open(stack, asRoot, this.pages.getComponentByName('reserve-hotel-order-detail'), { orderNo });
  }

  /**
   * Resolves when the user next leaves the booking pages with a result. If a booking page stays open after a result,
   * call this method again.
   */
  nextResult(): Promise<BookingResult> {
    return this.exit.nextResult();
  }

  /** The first ten orders of each kind: trains, flights, hotels. */
  getOrderListByTripId(tripId: string): Promise<BookingOrderSummary[]> {
    return this.summaries({ tripId });
  }

  /**
   * Up to 100 orders of each kind for a trip, with their travellers, so that `withoutTicket` can find who needs a
   * ticket.
   */
  async getTripOrders(tripId: string, kinds?: readonly BookingKind[]): Promise<TripOrder[]> {
    const { ExportHttpService } = await appFile(summaryFile);
    return this.injector.get(ExportHttpService).getTripOrders(tripId, kinds);
  }

  async payOrder({ kind, tradeId, tickets }: TripOrder): Promise<BookingResult> {
    const { PayPageService } = await appFile(paymentFile);
    const result = this.nextResult();
    const order = { tradeId: tradeId ?? '', orderId: '', payMoney: 0, orderType: kind, personNum: tickets.length };
    void this.injector.get(PayPageService).pay(order);
    return result;
  }

  // Nothing in the app uses this yet.
  getOrderListByStaffId(staffId: string): Promise<BookingOrderSummary[]> {
    return this.summaries({ staffId });
  }

  /** Opens the list of orders after a payment, or when the user gives up the payment. */
  async goOrderDetail(order: PaidOrder): Promise<void> {
    // `orderType` is empty if there was no order to pay.
    const list = this.pages.getComponentByName(`${order.orderType || 'hotel'}-order-list`);
    await returnTo(this.navigation.activeStack, list, order);
  }

  /** Only the pay pages call this method, and they need no picture folder. */
  async getImgSourceUrl(): Promise<string> {
    return '';
  }

  private async summaries(query: SummaryQuery): Promise<BookingOrderSummary[]> {
    const { ExportHttpService } = await appFile(summaryFile);
    return this.injector.get(ExportHttpService).concatOrderList(query);
  }

  private open<P>(stack: PageStack | undefined, asRoot: boolean, page: PageHandle<P>, ...args: PageArgs<P>) {
    const result = this.nextResult();
    if (stack && !asRoot) void stack.push(page, ...args);
    else void (stack ?? this.navigation.activeStack).setRoot(page, ...args);
    return result;
  }
}
