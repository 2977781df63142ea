// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { dataOf, type Reply } from '@api/http/host-api';
import { OrderService } from '@api/http/rest.services';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { EOrderStatus } from '@models/trip/trip.enums';
import { bookingKinds, isJourneyKind, kindWith } from '@shared/booking-kinds';
import { type Time } from '@shared/dates';
import { type ListPage, numberedPages } from '@shared/paged-list';
import { urlPath } from '@shared/url-path';

/** An item of a trip. Cities are codes. */
interface BookedItem {
  deptCity?: string | null;
  arrivalCity?: string | null;
  city?: string | null;
  checkInDate?: Time;
  checkOutDate?: Time;
}

/**
 * One order of the list. `withPlaces` fills `city` for a stay, or `deptCity` and `arrivalCity` for
 * a journey, but not both.
 */
export interface HostOrder {
  /** An `orderType` of `bookingKinds`. */
  type: string;
  orderNo: string;
  tripDetailId: string;
  /** The state, as text for the user. */
  orderStatus: string;
  departTime?: string;
  flightNo?: string;
  trainNo?: string;
  hotelName?: string;

  /** The server's list lacks `detailInfo` and the cities. The app adds them, unless they can't be loaded. */
  detailInfo?: BookedItem;
  deptCity?: { name: string };
  arrivalCity?: { name: string };
  city?: string;
}

/**
 * Finds the app's kind for the server's `type`, for example `plane` for `flight`. The result is
 * undefined if no kind has this `orderType`, so callers must handle that case.
 */
export const kindOf = ({ type }: HostOrder) => kindWith(bookingKinds, 'orderType', type);

const { FAILED, AUDITING, WAIT_TICKET, SUCCESS, WAIT_PAYMENT, NO_SUFFICIENT_MONEY, WAIT_REFUND } = EOrderStatus;
const { WAIT_ENDORSEMENT, DEAL_DONE, ENDORSEMENT_SUCCESS, REFUND_SUCCESS } = EOrderStatus;
const { ENDORSEMENT_CREATED, REFUND_FAILED, ENDORSEMENT_FAILED } = EOrderStatus;

/**
 * The tabs of the list page, which starts with the first one. Only `states` goes to the server,
 * not `value`. The first tab names its 14 states one by one, so a new state must be added there
 * too. Six of them, such as `FAILED` and `DEAL_DONE`, appear under no other tab.
 */
export const statusList = [
  {
    name: '全部',
    value: 'ALL',
    states: [
      ...[FAILED, AUDITING, WAIT_TICKET, SUCCESS, WAIT_PAYMENT, NO_SUFFICIENT_MONEY, WAIT_REFUND, WAIT_ENDORSEMENT],
      ...[DEAL_DONE, ENDORSEMENT_SUCCESS, REFUND_SUCCESS, ENDORSEMENT_CREATED, REFUND_FAILED, ENDORSEMENT_FAILED],
    ],
  },
  { name: '待支付', value: 'WAIT_PAY', states: [WAIT_PAYMENT] },
  { name: '处理中', value: 'PROCESSING', states: [WAIT_TICKET, AUDITING, WAIT_ENDORSEMENT, WAIT_REFUND] },
  { name: '已成功', value: 'SUCCESS', states: [SUCCESS, ENDORSEMENT_SUCCESS, REFUND_SUCCESS] },
];
export type StatusTab = (typeof statusList)[number];

/** The server's names for the sort orders. */
const sortNames: Record<string, string> = { updatedAtDesc: 'updatetime', startAtDesc: 'desc', startAtAsc: 'asc' };

/**
 * Used both in the request and in the test for a full page, so the two must stay equal. A page of
 * 20 orders passes the test, a page of 19 doesn't.
 */
const pageSize = 20;

@Injectable({ providedIn: 'root' })
export class MyOrdersService {
  private readonly orders = inject(OrderService);
  private readonly models = inject(ModelsService);
  private readonly cities = inject(CityService);

  /**
   * Without a current staff member, the result is an empty list and no request is sent. A `sort`
   * that `sortNames` lacks gives an undefined `sortBy`. The query is built once, and each page
   * adds only its `pageIndex`.
   */
  async getOrders({ states }: StatusTab, sort: string, type?: string): Promise<ListPage<HostOrder>> {
    const staff = await Staff.getCurrent();
    if (!staff) return { items: [] };
    const query = { staffid: staff.id, states, sortBy: sortNames[sort], type, shielDing: '1', pageSize };
    return numberedPages(
      async (pageIndex) => {
        const path = urlPath`/api/v1/order/manage/trip/getOrderListByStaffid`;
        const found = dataOf(await this.orders.getOrderList<Reply<HostOrder[] | null>>(path, { ...query, pageIndex }));
        // Completes the orders of a page in parallel, and `Promise.all` keeps the server's order.
        // A null reply counts as an empty page.
        return Promise.all((found ?? []).map((order) => this.withPlaces(order)));
      },
      (found) => found.length >= pageSize,
    );
  }

  /**
   * Adds the trip item and the city names to a copy of the order. If the item can't be loaded, the
   * order comes back unchanged, so one failure doesn't reject the whole page.
   */
  private async withPlaces(order: HostOrder): Promise<HostOrder> {
    const detail = await this.models.tripDetail.get(order.tripDetailId).catch(() => null);
    if (!detail) return order;
    const detailInfo = detail as BookedItem;
    const kind = kindOf(order);
    // An unknown kind is treated like a stay, with one city instead of two ends.
    if (!kind || !isJourneyKind(kind)) {
      return { ...order, detailInfo, city: (await this.cityOf(detailInfo.city))?.name };
    }
    // Neither city depends on the other, so both load at the same time.
    const [deptCity, arrivalCity] = await Promise.all([
      this.cityOf(detailInfo.deptCity),
      this.cityOf(detailInfo.arrivalCity),
    ]);
    return { ...order, detailInfo, deptCity, arrivalCity };
  }

  /**
   * A failed load and a null result both become undefined, which fits the optional city fields of
   * `HostOrder`.
   */
  private async cityOf(code: string | null | undefined): Promise<{ name: string } | undefined> {
    return (await this.cities.fetchCityMap(code).catch(() => null)) ?? undefined;
  }
}
