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

/** Opens the orders of the booking package, and leads the user on from there. */
@Injectable({ providedIn: 'root' })
export class BookingOrdersService {
  private readonly booking = inject(BookingService);
  private readonly navigation = inject(Navigation);
  private readonly msgbox = inject(MsgboxService);

  fetchAhead(): void {
    this.booking.fetchAhead('plane-order-list', 'train-order-list', 'hotel-order-list');
  }

  /** `stack` is that of the tab from which the user comes. */
  open(list: `${BookingKind}OrderList`, stack: PageStack): Promise<void> {
    return this.leadOn(this.booking[list](stack), stack);
  }

  /** `open` for one order, unless the app doesn't know its kind. */
  async openOrder(kind: BookingKind | undefined, orderNo: string, stack: PageStack): Promise<void> {
    if (!kind) return this.msgbox.log('暂不支持查看此类订单');
    return this.leadOn(this.booking[`${kind}OrderDetail`](orderNo, stack), stack);
  }

  /** Goes on once the user has left the package. */
  async leadOn(leaving: Promise<BookingResult>, stack: PageStack): Promise<void> {
    try {
      const result = await leaving;
      if (result.redirectTo === 'reserveHome') {
        const { currentNav, currentViewIndex, type } = result.option;
        // Every page above the tab's first one, up to the one that the user was on.
        await currentNav.remove(1, currentViewIndex);
        void this.leadOn(this.booking.toReserveType(stack, type), stack);
      } else if (result.redirectTo === 'reOrder') {
        const { tripId } = result.option;
        await stack.push(tripListDetailPage, { tripId, isTripPlanList: EPageType.PLAN });
        // The order stays below the trip, and the ways out of its pages have to work when the user is back.
        void this.leadOn(this.booking.nextResult(), stack);
      } else if (result.redirectTo === 'home') {
        const isBack = result.option?.isBack;
        // Whoever came from the personal centre finds it as they left it.
        if (isBack && stack.pages.length <= 2 && stack.pages[0]?.handle === newPersonalPage) return;
        const tabIndex = isBack ? personalTab : homeTab;
        await this.navigation.rootStack.setRoot(tabIndexPage, { tabIndex });
      } else {
        const { currentNav, currentViewIndex } = result.option;
        void this.open(orderLists[result.redirectTo], currentNav);
        // The list takes the place of every page above the tab's first one.
        await currentNav.remove(1, currentViewIndex);
      }
    } catch (error) {
      console.info('跳转reject', error);
    }
  }
}
