import { Injectable, inject } from '@angular/core';
import { type PageStack } from '@app/navigation';
import { type BookingKind } from '@shared/booking-kinds';
import { BookingOrdersService } from './booking-orders.service';
import { type BookingSearchParams, BookingService } from './entry-services';

/** Hands searches over to the booking package, and leads the user on from there: home, or to their orders. */
@Injectable({ providedIn: 'root' })
export class BookingSearchService {
  private readonly booking = inject(BookingService);
  private readonly orders = inject(BookingOrdersService);

  /** Has the list come while the user is still choosing what to look for. */
  fetchAhead(...lists: ('traffic-list' | `${BookingKind}-list`)[]): void {
    this.booking.fetchAhead(...lists);
  }

  /** `stack` is that of the page which searches. Settles once the user has left the package; never, if they go back. */
  async open(list: 'trafficList' | `${BookingKind}List`, search: BookingSearchParams, stack: PageStack): Promise<void> {
    await this.orders.leadOn(this.booking[list](search, stack), stack);
  }
}
