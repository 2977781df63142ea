/** Everything that the host app's pages may import from the packages (booking, car). */
export type { BookingResult } from '../../booking/core/booking-result';
export type * from '../../booking/core/booking-search';
export { EPlaneStyleText } from '../../booking/core/booking.enums';
export { BookingService } from '../../booking/booking.service';
export type * from '../../booking/core/host-callbacks';
export * from '../../booking/core/order.enums';
export type { BookingOrderSummary } from '../../booking/core/summaries/order-summary';
export * from '../../booking/core/summaries/trip-tickets';
export * from '../../booking/core/traveller';
export { BusinessCarService } from '../../car/core/business-car.service';
export { HostConnection } from '../../booking/core/host-connection';
