import { type PagePlace, type PageStack } from '@app/navigation';
import { type BookingKind } from '@shared/booking-kinds';

/** Where the user wants to go when leaving the package. `option` is missing where there is nothing to tell. */
export type BookingResult =
  | { redirectTo: 'home'; option?: { type: BookingKind; isBack?: boolean } }
  /** To book again, for a trip detail or freely. */
  | { redirectTo: 'reOrder'; option: { tripId: string; detailId: string } }
  | { redirectTo: 'reserveHome'; option: PlaceOfPage & { type: BookingKind } }
  | { redirectTo: OrderListKey; option: PlaceOfPage };

type OrderListKey = `${BookingKind}-order-list`;

/** Where the page stands on which the user was last. */
interface PlaceOfPage {
  currentNav: PageStack;
  currentViewIndex: number;
}

export function placeOfPage({ stack, index }: PagePlace): PlaceOfPage {
  return { currentNav: stack, currentViewIndex: index };
}

/** What "重新预订" reports: back to the trip where the booking was for one of its items, else to the booking start. */
export function bookAgain(
  type: BookingKind,
  { tripId, detailId }: { tripId?: string | null; detailId?: string | null },
  place: PagePlace,
): BookingResult {
  return tripId && detailId
    ? { redirectTo: 'reOrder', option: { tripId, detailId } }
    : { redirectTo: 'reserveHome', option: { type, ...placeOfPage(place) } };
}
