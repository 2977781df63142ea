import { Injectable, inject } from '@angular/core';
import { type PageStack } from '@app/navigation';
import { type BookingKind } from '@shared/booking-kinds';
import { BookingOrdersService } from './booking-orders.service';
import { type BookingSearchParams, BookingService } from './entry-services';

/** Opens search results in the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingSearchService {
  private readonly booking = inject(BookingService);
  private readonly orders = inject(BookingOrdersService);

  /** Loads the code of the result lists while the user is still entering the search. */
  fetchAhead(...lists: ('traffic-list' | `${BookingKind}-list`)[]): void {
    this.booking.fetchAhead(...lists);
  }

  /**
   * `stack` is the page stack of the search form. If the user goes back to the form without a booking, the promise
   * never resolves.
   */
  async open(list: 'trafficList' | `${BookingKind}List`, search: BookingSearchParams, stack: PageStack): Promise<void> {
    await this.orders.openNextPage(this.booking[list](search, stack), stack);
  }
}
