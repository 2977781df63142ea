export { EFeeCollectedType } from '@models/trip/trip.enums';
export { OrganizationShowComponent } from './organization-show/organization-show.component';
export type { DestinationDefine, FeeCollector, Named, StoredTrip, TripDefine } from './trip-define';
export { TripDraftService } from './trip-draft.service';
