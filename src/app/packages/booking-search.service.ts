import { Injectable, inject } from '@angular/core';
import { type PageStack } from '@app/navigation';
import { type BookingKind } from '@shared/booking-kinds';
import { BookingOrdersService } from './booking-orders.service';
import { type BookingSearchParams, BookingService } from './entry-services';

/**
 * Opens search results in the booking package. When the user leaves the package, opens the home page or their orders.
 */
@Injectable({ providedIn: 'root' })
export class BookingSearchService {
  private readonly booking = inject(BookingService);
  private readonly orders = inject(BookingOrdersService);

  /** Loads the code of the result lists while the user is still entering the search. */
  fetchAhead(...lists: ('traffic-list' | `${BookingKind}-list`)[]): void {
    this.booking.fetchAhead(...lists);
  }

  /** `stack` is the page stack of the search form. Never resolves if the user only goes back to this form. */
  async open(list: 'trafficList' | `${BookingKind}List`, search: BookingSearchParams, stack: PageStack): Promise<void> {
    await this.orders.openNextPage(this.booking[list](search, stack), stack);
  }
}
