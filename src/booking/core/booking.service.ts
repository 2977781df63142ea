import { Injectable } from '@angular/core';
import { type PageArgs, type PageHandle, type PageStack } from '@app/navigation';
import { bookingPages } from '../pages';
import { type BookingSearchParams } from './booking-search';

export type BookingKind = 'plane' | 'train' | 'hotel';

/** Where the user wants to go when leaving the package. `option` is missing where there is nothing to tell. */
export type BookingResult =
  | { redirectTo: 'home'; option?: { type: BookingKind; isBack?: boolean } }
  /** To book again, for a trip detail or freely. */
  | { redirectTo: 'reOrder'; option: { tripId: string; detailId: string } }
  | { redirectTo: 'reserveHome'; option: PlaceOfPage & { type: BookingKind } }
  | { redirectTo: 'plane-order-list' | 'train-order-list' | 'hotel-order-list'; option: PlaceOfPage };

/** Where the page stands on which the user was last. */
interface PlaceOfPage {
  currentNav: PageStack;
  currentViewIndex: number;
}

/**
 * The door to the package. Each call opens a page on the given stack and resolves when the user leaves the package
 * there; a call that another one follows stays open for good.
 */
@Injectable({ providedIn: 'root' })
export class BookingService {
  /** For the page at which the user leaves the package. */
  finishFun: (result: BookingResult) => void = () => {};

  toReserveType(stack: PageStack, type: BookingKind): Promise<BookingResult> {
    return this.open(stack, bookingPages.get('reserve-type'), { type });
  }

  planeList(stack: PageStack, search: BookingSearchParams): Promise<BookingResult> {
    return this.open(stack, bookingPages.get('plane-list'), search);
  }

  trainList(stack: PageStack, search: BookingSearchParams): Promise<BookingResult> {
    return this.open(stack, bookingPages.get('train-list'), search);
  }

  hotelList(stack: PageStack, search: BookingSearchParams): Promise<BookingResult> {
    return this.open(stack, bookingPages.get('hotel-list'), search);
  }

  planeOrderList(stack: PageStack): Promise<BookingResult> {
    return this.open(stack, bookingPages.get('plane-order-list'));
  }

  trainOrderList(stack: PageStack): Promise<BookingResult> {
    return this.open(stack, bookingPages.get('train-order-list'));
  }

  hotelOrderList(stack: PageStack): Promise<BookingResult> {
    return this.open(stack, bookingPages.get('hotel-order-list'));
  }

  private open<P>(stack: PageStack, page: PageHandle<P>, ...args: PageArgs<P>): Promise<BookingResult> {
    return new Promise((finish) => {
      this.finishFun = finish;
      void stack.push(page, ...args);
    });
  }
}
