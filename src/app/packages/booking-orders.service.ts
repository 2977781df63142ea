import { Injectable, inject } from '@angular/core';
import { Navigation, type PageStack } from '@app/navigation';
import { EPageType } from '@models/trip/trip.enums';
import { newPersonalPage, tabIndexPage } from '@pages/home/pages';
import { tripListDetailPage } from '@pages/trip/detail/pages';
import { type BookingKind } from '@shared/booking-kinds';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { type BookingResult, BookingService } from './entry-services';

const homeTab = 0;
const personalTab = 2;

const orderLists = {
  'plane-order-list': 'planeOrderList',
  'train-order-list': 'trainOrderList',
  'hotel-order-list': 'hotelOrderList',
} as const;

/** Opens orders in the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingOrdersService {
  private readonly booking = inject(BookingService);
  private readonly navigation = inject(Navigation);
  private readonly msgbox = inject(MsgboxService);

  fetchAhead(): void {
    this.booking.fetchAhead('plane-order-list', 'train-order-list', 'hotel-order-list');
  }

  /** `stack` is the page stack of the tab from which the user comes. */
  open(list: `${BookingKind}OrderList`, stack: PageStack): Promise<void> {
    return this.openNextPage(this.booking[list](stack), stack);
  }

  async openOrder(kind: BookingKind | undefined, orderNo: string, stack: PageStack): Promise<void> {
    if (!kind) return this.msgbox.log('暂不支持查看此类订单');
    return this.openNextPage(this.booking[`${kind}OrderDetail`](orderNo, stack), stack);
  }

  /** Waits until the user leaves the booking package, then opens the page that they want to see next. */
  async openNextPage(leaving: Promise<BookingResult>, stack: PageStack): Promise<void> {
    try {
      const result = await leaving;
      if (result.redirectTo === 'reserveHome') {
        const { currentNav, currentViewIndex, type } = result.option;
        // Close all pages above the tab's first page.
        await currentNav.remove(1, currentViewIndex);
        void this.openNextPage(this.booking.toReserveType(stack, type), stack);
      } else if (result.redirectTo === 'reOrder') {
        const { tripId } = result.option;
        await stack.push(tripListDetailPage, { tripId, isTripPlanList: EPageType.PLAN });
        // The order's page stays open below the trip's page. Without this call, the buttons of the order's page would
        // do nothing when the user returns.
        void this.openNextPage(this.booking.nextResult(), stack);
      } else if (result.redirectTo === 'home') {
        const isBack = result.option?.isBack;
        // The user has come from the personal centre, which is still open below.
        if (isBack && stack.pages.length <= 2 && stack.pages[0]?.handle === newPersonalPage) return;
        const tabIndex = isBack ? personalTab : homeTab;
        await this.navigation.rootStack.setRoot(tabIndexPage, { tabIndex });
      } else {
        const { currentNav, currentViewIndex } = result.option;
        void this.open(orderLists[result.redirectTo], currentNav);
        // The list replaces all pages above the tab's first page.
        await currentNav.remove(1, currentViewIndex);
      }
    } catch (error) {
      console.info('跳转reject', error);
    }
  }
}
