export { hotelDetailCancel } from './date-time/stay';
export { type TrafficFilterPolicy, type TrafficTravelPolicy, limitOf, noTravelPolicy } from './filter/filter-policy';
export { ETrafficSort, TravellBottomComponent } from './filter/travell-bottom.component';
