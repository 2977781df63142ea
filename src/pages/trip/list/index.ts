export { ArrivalCityComponent } from './arrival-city.component';
export { TpHeaderTwoComponent } from './headers/tp-header-two.component';
export { TpHeaderComponent } from './headers/tp-header.component';
export {
  bookingTag,
  isReplaced,
  isSettled,
  unassignedOrderTag,
  spentOn,
  takesBookings,
  takesPart,
  timesOf,
} from './plan-details';
export { TripBookingService } from './trip-booking.service';
