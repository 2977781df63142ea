import { Injectable, inject } from '@angular/core';
import { Navigation, type PageStack } from '@app/navigation';
import { EPageType } from '@models/trip/trip.enums';
import { tabIndexPage } from '@pages/home/pages';
import { tripListDetailPage } from '@pages/trip/detail/pages';
import { type BookingKind } from '@shared/booking-kinds';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { type BookingResult, BookingService } from './entry-services';

const homeTab = 0;
const personalTab = 2;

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
    return this.leadOn(this.booking[list](stack), stack, homeTab);
  }

  /** The same for one order, unless the app doesn't know its kind. From there, "返回首页" too leads to the personal centre. */
  async openOrder(kind: BookingKind | undefined, orderNo: string, stack: PageStack): Promise<void> {
    if (!kind) return this.msgbox.log('暂不支持查看此类订单');
    return this.leadOn(this.booking[`${kind}OrderDetail`](orderNo, stack), stack, personalTab);
  }

  private async leadOn(leaving: Promise<BookingResult>, stack: PageStack, home: number): Promise<void> {
    try {
      const result = await leaving;
      if (result.redirectTo === 'reserveHome') {
        const { currentNav, currentViewIndex, type } = result.option;
        // Every page above the tab's first one, up to the one that the user was on.
        await currentNav.remove(1, currentViewIndex);
        void this.leadOn(this.booking.toReserveType(stack, type), stack, homeTab);
      } else if (result.redirectTo === 'reOrder') {
        const { tripId } = result.option;
        await stack.push(tripListDetailPage, { tripId, isTripPlanList: EPageType.PLAN });
        // The order stays below the trip, and the ways out of its pages have to work when the user is back.
        void this.leadOn(this.booking.nextResult(), stack, home);
      } else {
        const tabIndex = result.redirectTo === 'home' && !result.option ? home : personalTab;
        await this.navigation.rootStack.setRoot(tabIndexPage, { tabIndex });
      }
    } catch (error) {
      console.info('跳转reject', error);
    }
  }
}
