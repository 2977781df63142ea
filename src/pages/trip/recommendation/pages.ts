import { page } from '@app/navigation';
import type { TripPlan } from '@models/trip/trip-plan';
import type { PassengerInfo } from './passenger/traveller-info-modal.page';
import type { RouteRecord, StayRecord } from './solutions';

export const recommendPage = page<{ tripId: string }>('RecommendPage', () =>
  import('./recommend/recommend.page').then((m) => m.RecommendPage),
);
/** A modal. `recommendId` is the id of the trip plan. */
export const recommendChangePage = page<
  { changeDetail: RouteRecord; tripPlan: TripPlan; recommendId: string },
  RouteRecord
>('RecommendChangePage', () => import('./change/recommend-change.page').then((m) => m.RecommendChangePage));
/** A modal with a transparent background. Open it with `cover: 'clear'`. */
export const recommendHotelPage = page<{ stay: StayRecord['route'] }>('RecommendHotelPage', () =>
  import('./hotel/recommend-hotel.page').then((m) => m.RecommendHotelPage),
);
/** `routes` are the ids of the `TravelRoute` records to book. */
export const identityPage = page<{ tripPlanId: string; routes: string[] }>('IdentityPage', () =>
  import('./identity/identity.page').then((m) => m.IdentityPage),
);
export const recommendSuccessPage = page('RecommendSuccessPage', () =>
  import('./identity/recommend-success.page').then((m) => m.RecommendSuccessPage),
);
export const recommendDetailPage = page<{ tripId: string }>('RecommendDetailPage', () =>
  import('./adopted/recommend-detail.page').then((m) => m.RecommendDetailPage),
);
export const recommendInfoPage = page('RecommendInfoPage', () =>
  import('./info/recommend-info.page').then((m) => m.RecommendInfoPage),
);

/** `detailId` is the id of a journey of an approved trip. */
export const tripModeListPage = page<{ detailId: string }>('TripModeListPage', () =>
  import('./trip-mode/trip-mode-list.page').then((m) => m.TripModeListPage),
);
/**
 * Open this modal with `cover: 'clear'`. Returns 1 if the user confirms the data, and 0 if the user wants to change the
 * data.
 */
export const travellerInfoModalPage = page<{ userInfo: PassengerInfo }, 0 | 1>('TravellerInfoModalPage', () =>
  import('./passenger/traveller-info-modal.page').then((m) => m.TravellerInfoModalPage),
);
