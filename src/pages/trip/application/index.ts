export { TripDraftService } from './trip-draft.service';
