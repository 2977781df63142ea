/*
 * Compares the enums of the app with the booking package's own copies, because values pass between
 * the two without conversion.
 */
import { ETrainLevel, MTrainLevel } from '@api/model/enums';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { ECertificateType } from '@models/staff/staff.enums';
import { ETripType } from '@models/trip/trip.enums';
import * as booking from '../../booking/core/booking.enums';

it.each([
  ['kinds of trip items', ETripType, booking.ETripType],
  ['kinds of budgets', ECompanyBudgetType, booking.EBudgetType],
  ['kinds of documents', ECertificateType, booking.ECertificateType],
  ['seats', ETrainLevel, booking.ETrainSeatType],
  ['names of seats', MTrainLevel, booking.ETrainSeatTypeText],
])('the app and the booking package use the same values for %s', (_, ofHost, ofPackage) => {
  // The app may have more values than the package, but each value of the package must exist in the
  // app and be equal.
  expect(ofHost).toMatchObject(ofPackage);
});
