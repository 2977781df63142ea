/** The doors of the packages, for the host's pages: nothing else of a package is theirs to import. */
export { type BookingKind, type BookingResult, BookingService } from '../../booking/core/booking.service';
export type * from '../../booking/core/booking-search';
export { BusinessCarService } from '../../car/core/business-car.service';
