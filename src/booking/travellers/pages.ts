import { pendingPage } from '@app/navigation';
import type { BookingSearch } from '../core/booking-search';
import type { BookingKind } from '../core/booking.enums';
import type { TravellerCertificate } from '../core/traveller';

export const travelPeoplePage = pendingPage<{ searchObj: BookingSearch }>('TravelPeoplePage');
export const addTravellerPage = pendingPage('AddTravellerPage');
export const addExternalTravellerPage = pendingPage('AddExternalTravellerPage');
export const editExternalTravellerPage = pendingPage('EditExternalTravellerPage');

/** A document of the external contact `id`, or a new contact of the company. It closes with what it saved. */
export const createExternalTravellerPage = pendingPage<
  { id?: string; companyId?: string; type?: BookingKind },
  TravellerCertificate
>('CreateExternalTravellerPage');

/** A document of a member of staff. It closes with what it saved. */
export const licenseTypePage = pendingPage<{ staffId: string; type?: BookingKind }, TravellerCertificate>(
  'LicenseTypePage',
);
