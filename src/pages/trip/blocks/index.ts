export { ApproveDateComponent } from './cities/approve-date.component';
export { CityNameComponent } from './cities/city-name.component';
export { type Journey, type TripCities, TripDaysPipe, tripCities } from './cities/trip-cities';
export { DestinationCardComponent } from './details/destination-card.component';
export {
  type DestinationHead,
  type LegTimes,
  type TimeIn,
  byDestination,
  otherItemsHead,
  legTimes,
  placeCode,
  stayAt,
  staysOf,
} from './details/destinations';
export { TaDetailComponent } from './details/ta-detail.component';
export { TaHeaderComponent } from './payer/ta-header.component';
export { showList } from './show-list';
export { type Tag, statusTag } from './status-tag';
export { newTripApproveChanged } from './topics';
