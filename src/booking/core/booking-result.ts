import { type PagePlace, type PageStack } from '@app/navigation';
import { type BookingKind } from '@shared/booking-kinds';

/** Where the host app takes the user after the booking pages. `isBack`: the user went back from a list of orders. */
export type BookingResult =
  | { redirectTo: 'home'; option?: { type: BookingKind; isBack?: boolean } }
  /** The user wants to book again: `reOrder` for an item of a trip, `reserveHome` without a trip. */
  | { redirectTo: 'reOrder'; option: { tripId: string; detailId: string } }
  | { redirectTo: 'reserveHome'; option: PlaceOfPage & { type: BookingKind } }
  | { redirectTo: OrderListKey; option: PlaceOfPage };

type OrderListKey = `${BookingKind}-order-list`;

/** The user's last booking page: its stack, and its index in this stack. */
interface PlaceOfPage {
  currentNav: PageStack;
  currentViewIndex: number;
}

export function placeOfPage({ stack, index }: PagePlace): PlaceOfPage {
  return { currentNav: stack, currentViewIndex: index };
}

/** The result of a tap on 重新预订. */
export function bookAgain(
  type: BookingKind,
  { tripId, detailId }: { tripId?: string | null; detailId?: string | null },
  place: PagePlace,
): BookingResult {
  return tripId && detailId
    ? { redirectTo: 'reOrder', option: { tripId, detailId } }
    : { redirectTo: 'reserveHome', option: { type, ...placeOfPage(place) } };
}
