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
 * The host app's access to the booking package. A method that opens a page resolves when the user leaves the package
 * with a result. It never resolves if the user only goes back, or if the host app opens another page of the package.
 *
 * The page is pushed onto the stack, or replaces its pages if `asRoot` is true. Without a stack, the active one is
 * used.
 */
@Injectable({ providedIn: 'root' })
export class BookingService {
  private readonly config = inject(ConfigService);
  private readonly exit = inject(BookingExit);
  private readonly pages = inject(PagesMapService);
  private readonly navigation = inject(Navigation);
  private readonly injector = inject(Injector);
  private readonly connection = inject(HostConnection);

  /** Takes the host app's callbacks in place of the old ones, and gives the pay package those that it needs. */
  async bookingConfig(host: HostCallbacks): Promise<void> {
    this.config.configure(host);
    // The host app's first page uses this service, so the pay package must not be part of the same download.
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
    // `PayPageService` configures the client, too, so `ChengfanPayService` has to come second.
    void this.injector.get(PayPageService).config(hooks);
    void this.injector.get(ChengfanPayService).config(hooks);
  }

  /** Loads the code of the booking package and of these pages in idle time, before the user opens them. */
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
   * Resolves when the user leaves the package the next time. For a host that keeps the package's pages open after a
   * result: the user may return to them.
   */
  nextResult(): Promise<BookingResult> {
    return this.exit.nextResult();
  }

  /** The first ten orders of each kind: trains, flights, hotels. */
  getOrderListByTripId(tripId: string): Promise<BookingOrderSummary[]> {
    return this.summaries({ tripId });
  }

  /** All orders of a trip with their travellers, for `withoutTicket`. `kinds` limits the result. */
  async getTripOrders(tripId: string, kinds?: readonly BookingKind[]): Promise<TripOrder[]> {
    const { ExportHttpService } = await appFile(summaryFile);
    return this.injector.get(ExportHttpService).getTripOrders(tripId, kinds);
  }

  /** Opens the payment of an order. Resolves when the user leaves the package. */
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
    // If this list is already open below, the user returns to it, and the pages of the payment are closed.
    await returnTo(this.navigation.activeStack, list, order);
  }

  /** The pay package asks for this folder, but has its own pictures. */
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
