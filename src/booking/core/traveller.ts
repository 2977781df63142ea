import { ECertificateType, ITravelerTypeType } from './booking.enums';

/** A member of staff or an external contact. */
export interface BookingPerson {
  id: string;
  name: string;
  mobile: string;
  userFace?: string | null;
}

export interface TravellerCertificate {
  /** The id of the member of staff or the external contact. */
  staffId: string;
  certificateType: ECertificateType;
  /** Empty until the user fills it in. */
  idNo: string;
  fullName: string;
  mobile: string;
  /** The name in Latin letters. Identity cards don't have it. */
  lastName?: string;
  firstName?: string;
  /** "YYYY-MM-DD", or ISO text with a time. */
  birthday?: string;
  /** The host app's id for the document, once it is stored. */
  id?: string;
  updatedAt?: Date | string;
}

export interface BookingTraveller {
  /** The type of the document that was saved last. Bookings use this document. */
  lastCheckType: ECertificateType;
  /** The documents by their types. Undefined if the host app couldn't be asked. */
  CertificatesObj?: Partial<Record<ECertificateType, TravellerCertificate>>;
  /** If undefined, the traveller is a member of staff. */
  itravelerType?: ITravelerTypeType;
}

/** A traveller on a booking form or an order: the document that is used, and fields that the page adds. */
export interface Passenger extends TravellerCertificate {
  itravelerType?: ITravelerTypeType;
  ticketNo?: string;
}

/** The document that a booking uses. It is the traveller's own object, not a copy. */
export function currentDocument(traveller: BookingTraveller | undefined): TravellerCertificate | undefined {
  return traveller?.CertificatesObj?.[traveller.lastCheckType];
}

/** Gives a person without a document an empty identity card, which the user still has to fill in. */
export function withoutDocument(person: BookingPerson): BookingTraveller {
  const certificateType = ECertificateType.ID;
  const card = { fullName: '', mobile: '', staffId: '', ...holderOf(person), idNo: '', certificateType };
  return { lastCheckType: certificateType, CertificatesObj: { [certificateType]: card } };
}

/** Without `itravelerType`, the traveller is a member of staff. */
export interface TravellerKey {
  id: string;
  itravelerType?: ITravelerTypeType;
}

/** `ConfigService` implements this interface. */
export interface TravellerSource {
  getTraveller(id: string): Promise<BookingTraveller>;
  getUserInfo(ids: string[]): Promise<BookingPerson[]>;
  /** Resolves with undefined if the contact no longer exists. May be left out if all travellers are staff. */
  getExternalStaffId?(id: string): Promise<BookingPerson | undefined>;
}

/**
 * Loads the travellers in the same order, each with a document to use. Leaves out people who no longer exist. Rejects
 * if a person can't be loaded.
 */
export async function storedTravellers(
  keys: readonly TravellerKey[],
  source: TravellerSource,
): Promise<BookingTraveller[]> {
  const staffIds = keys.filter((key) => !isContact(key)).map(({ id }) => id);
  const staff = staffIds.length ? await source.getUserInfo(staffIds) : [];
  const travellers = keys.map(async (key) => {
    const person = isContact(key)
      ? await source.getExternalStaffId?.(key.id)
      : staff.find((person) => person.id === key.id);
    return person?.id ? { ...(await travellerOf(person, source)), itravelerType: key.itravelerType } : [];
  });
  return (await Promise.all(travellers)).flat();
}

/** Loads staff only. Rejects if none of them exists any more, because a booking needs a traveller. */
export async function travellersOf(ids: readonly string[], source: TravellerSource): Promise<BookingTraveller[]> {
  const travellers = await storedTravellers(
    ids.map((id) => ({ id })),
    source,
  );
  if (ids.length && !travellers.length) throw new Error('未找到出差人信息');
  return travellers;
}

export function isContact({ itravelerType }: Pick<TravellerKey, 'itravelerType'>): boolean {
  return itravelerType === ITravelerTypeType.EXTERNAL_TRAVELER;
}

/** A document may have an outdated name and mobile number, so the person's current ones replace them. */
async function travellerOf(person: BookingPerson, source: TravellerSource): Promise<BookingTraveller> {
  const stored = await source.getTraveller(person.id);
  if (!currentDocument(stored)) return withoutDocument(person);
  const documents = Object.entries(stored.CertificatesObj!).map(([type, document]) => [
    type,
    { ...document, ...holderOf(person) },
  ]);
  return { ...stored, CertificatesObj: Object.fromEntries(documents) };
}

function holderOf({ id, name, mobile }: BookingPerson): Partial<TravellerCertificate> {
  return { staffId: id, ...(name && { fullName: name }), ...(mobile && { mobile }) };
}
