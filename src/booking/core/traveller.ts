import { ECertificateType, ITravelerTypeType } from './booking.enums';

/** A member of staff or an external contact, as the package lists people. */
export interface BookingPerson {
  id: string;
  name: string;
  mobile: string;
  userFace?: string | null;
}

/** An identity document of a traveller. */
export interface TravellerCertificate {
  /** Of the member of staff or the external contact. */
  staffId: string;
  certificateType: ECertificateType;
  /** Empty while it is still to be filled in. */
  idNo: string;
  fullName: string;
  mobile: string;
  /** In Latin letters; for all but identity cards. */
  lastName?: string;
  firstName?: string;
  /** "YYYY-MM-DD", or ISO text with a time. */
  birthday?: string;
  /** The host's, once the document is stored. */
  id?: string;
  updatedAt?: Date | string;
}

export interface BookingTraveller {
  /** The type of the document that was saved last: bookings use that one. */
  lastCheckType: ECertificateType;
  /** The documents by their types. Missing where the host could not be asked. */
  CertificatesObj?: Partial<Record<ECertificateType, TravellerCertificate>>;
  /** Staff, where it is missing. */
  itravelerType?: ITravelerTypeType;
}

/** A traveller on a booking form or an order: the document that is used, with what the page adds. */
export interface Passenger extends TravellerCertificate {
  itravelerType?: ITravelerTypeType;
  ticketNo?: string;
}

/** The document that a booking uses: the traveller's own record, not a copy. */
export function currentDocument(traveller: BookingTraveller | undefined): TravellerCertificate | undefined {
  return traveller?.CertificatesObj?.[traveller.lastCheckType];
}

/** Somebody who has no document yet travels with an identity card that is still to be filled in. */
export function withoutDocument(person: BookingPerson): BookingTraveller {
  const certificateType = ECertificateType.ID;
  const card = { fullName: '', mobile: '', staffId: '', ...holderOf(person), idNo: '', certificateType };
  return { lastCheckType: certificateType, CertificatesObj: { [certificateType]: card } };
}

/** Who travels. Staff, where no kind is named. */
export interface TravellerKey {
  id: string;
  itravelerType?: ITravelerTypeType;
}

/** Who knows the people: in the package, `ConfigService`. */
export interface TravellerSource {
  getTraveller(id: string): Promise<BookingTraveller>;
  getUserInfo(ids: string[]): Promise<BookingPerson[]>;
  /** Gives nothing for an external contact that no longer exists. Missing where only staff are asked for. */
  getExternalStaffId?(id: string): Promise<BookingPerson | undefined>;
}

/**
 * Travellers as the host has them stored now, in order and each with a current document. Who no longer exists is left
 * out; it fails when somebody can't be read.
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

/** Staff alone. Without any of them there is nobody to book for. */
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

/** Documents repeat name and mobile number, and keep them when they change: the person's own go on the ticket. */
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
