import { page } from '@app/navigation';
import { type BookingKind } from '@shared/booking-kinds';
import type { ECertificateType } from '../core/booking.enums';
import type { BookingSearch } from '../core/booking-search';
import type { WriteReply } from '../core/host-callbacks';
import type { TravellerCertificate } from '../core/traveller';
import type { TravelForm } from './travel-people/travel-form';

/** What is chosen and typed on the page of travellers; whoever opens that again hands it over once more. */
export interface TravelDraft {
  form?: TravelForm;
}

export const travelPeoplePage = page<{ searchObj: BookingSearch; draft?: TravelDraft }>('TravelPeoplePage', () =>
  import('./travel-people/travel-people.page').then((m) => m.TravelPeoplePage),
);

/** Takes the ids so far as JSON text and closes with the whole new choice, as does `addExternalTravellerPage`. */
export const addTravellerPage = page<{ staffsId: string }, string[]>('AddTravellerPage', () =>
  import('./pickers/add-traveller.page').then((m) => m.AddTravellerPage),
);
export const addExternalTravellerPage = page<{ staffsId: string }, string[]>('AddExternalTravellerPage', () =>
  import('./pickers/add-external-traveller.page').then((m) => m.AddExternalTravellerPage),
);

/** Once the contact is deleted it closes with the id as the role, and with the host's reply; that is empty when somebody else did it. */
export const editExternalTravellerPage = page<{ id: string }, WriteReply>('EditExternalTravellerPage', () =>
  import('./documents/edit-external-traveller.page').then((m) => m.EditExternalTravellerPage),
);

/** Which document is shown first; without it, the one that was saved last. */
interface WantedDocument {
  certificateType?: ECertificateType;
}

/** A document of the external contact `id`, or a new contact of the company. It closes with what it saved. */
export const createExternalTravellerPage = page<
  { id?: string; companyId?: string; type?: BookingKind } & WantedDocument,
  TravellerCertificate
>('CreateExternalTravellerPage', () =>
  import('./documents/create-external-traveller.page').then((m) => m.CreateExternalTravellerPage),
);

/** A document of a member of staff. It closes with what it saved. */
export const licenseTypePage = page<{ staffId: string; type?: BookingKind } & WantedDocument, TravellerCertificate>(
  'LicenseTypePage',
  () => import('./documents/license-type.page').then((m) => m.LicenseTypePage),
);
