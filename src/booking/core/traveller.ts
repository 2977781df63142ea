import { ECertificateType, type ITravelerTypeType } from './booking.enums';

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
export function withoutDocument({ id, name, mobile }: BookingPerson): BookingTraveller {
  const certificateType = ECertificateType.ID;
  const card = { fullName: name, mobile, staffId: id, idNo: '', certificateType };
  return { lastCheckType: certificateType, CertificatesObj: { [certificateType]: card } };
}

/** Who knows the staff: in the package, `ConfigService`. */
export interface TravellerSource {
  getTraveller(id: string): Promise<BookingTraveller>;
  getUserInfo(ids: string[]): Promise<BookingPerson[]>;
}

/** A traveller for each staff id, in order and each with a current document. It gives all of them or fails. */
export async function travellersOf(ids: readonly string[], source: TravellerSource): Promise<BookingTraveller[]> {
  const travellers: BookingTraveller[] = [];
  for (const id of ids) {
    const traveller = await source.getTraveller(id);
    if (currentDocument(traveller)) travellers.push(traveller);
    else travellers.push(withoutDocument({ ...(await personOf(id, source)), id }));
  }
  return travellers;
}

async function personOf(id: string, source: TravellerSource): Promise<BookingPerson> {
  const [person] = await source.getUserInfo([id]);
  if (!person) throw new Error('未找到出差人信息');
  return person;
}
