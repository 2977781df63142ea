import { page } from '@app/navigation';
import { type BookingKind } from '@shared/booking-kinds';
import type { ECertificateType } from '../core/booking.enums';
import type { BookingSearch } from '../core/booking-search';
import type { WriteReply } from '../core/host-callbacks';
import type { TravellerCertificate } from '../core/traveller';
import type { TravelForm } from './travel-people/travel-form';

/**
 * Stores the user's input on `travelPeoplePage`. If the caller passes the same object again, the page shows this input
 * again.
 */
export interface TravelDraft {
  form?: TravelForm;
}

export const travelPeoplePage = page<{ searchObj: BookingSearch; draft?: TravelDraft }>('TravelPeoplePage', () =>
  import('./travel-people/travel-people.page').then((m) => m.TravelPeoplePage),
);

/**
 * `staffsId` has the chosen ids as JSON text. The modal's result is the new choice. `addExternalTravellerPage` works
 * the same way.
 */
export const addTravellerPage = page<{ staffsId: string }, string[]>('AddTravellerPage', () =>
  import('./pickers/add-traveller.page').then((m) => m.AddTravellerPage),
);
export const addExternalTravellerPage = page<{ staffsId: string }, string[]>('AddExternalTravellerPage', () =>
  import('./pickers/add-external-traveller.page').then((m) => m.AddExternalTravellerPage),
);

/**
 * If the external contact was deleted, the modal's `role` is the contact's id. The fields of the result are empty if
 * somebody else deleted the contact.
 */
export const editExternalTravellerPage = page<{ id: string }, WriteReply>('EditExternalTravellerPage', () =>
  import('./documents/edit-external-traveller.page').then((m) => m.EditExternalTravellerPage),
);

/** The type of document to show first. Default: the document that was saved last. */
interface WantedDocument {
  certificateType?: ECertificateType;
}

/** Shows the external contact `id`, or a new contact. The modal's result is the saved document. */
export const createExternalTravellerPage = page<
  { id?: string; companyId?: string; type?: BookingKind } & WantedDocument,
  TravellerCertificate
>('CreateExternalTravellerPage', () =>
  import('./documents/create-external-traveller.page').then((m) => m.CreateExternalTravellerPage),
);

/** Shows a document of a member of staff. The modal's result is the saved document. */
export const licenseTypePage = page<{ staffId: string; type?: BookingKind } & WantedDocument, TravellerCertificate>(
  'LicenseTypePage',
  () => import('./documents/license-type.page').then((m) => m.LicenseTypePage),
);
