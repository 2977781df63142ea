/*
 * Turns chosen travellers into passengers for a booking form, and those into the passenger and
 * contact records of an order. Missing names, phones and ids become empty texts on the way.
 */
import { type CertificateCode, ITravelerTypeType, certificateCode } from '../core/booking.enums';
import { type BookingTraveller, type Passenger, currentDocument, isContact } from '../core/traveller';

interface OrderPassenger {
  passengerName: string;
  passengerPhone: string;
  passengerType: 'ADULT';
  licenseNo: string;
  licenseName: string;
  licenseType: CertificateCode;
  passengerId: string;
  /** The ticket that is changed, or empty. */
  ticketNo: string;
  transliteration: string;
  localeCode: string;
}

/** Leaves out travellers without a document. */
export function formatTravellers(travellers: readonly BookingTraveller[]): Passenger[] {
  return travellers.flatMap((traveller) => {
    const document = currentDocument(traveller);
    const isExternal = isContact(traveller);
    // Staff need a certificate type, but a contact passes without one, so `haveDocuments` can
    // still reject the list later. Returning `[]` makes `flatMap` drop the traveller.
    if (!document || !(isExternal || document.certificateType)) return [];
    const itravelerType = isExternal ? ITravelerTypeType.EXTERNAL_TRAVELER : ITravelerTypeType.STAFF;
    // The type comes after the spread, so it replaces one that the document already has.
    return { ...document, itravelerType };
  });
}

/**
 * The check of the length is needed because `every` is true for an empty list.
 */
export function haveDocuments(passengers: readonly Passenger[]): boolean {
  return passengers.length > 0 && passengers.every(({ idNo, certificateType }) => idNo && certificateType);
}

/**
 * Without a second argument, `ticketNo` is empty, which means that no ticket is changed.
 */
export function orderPassengerOf(passenger: Passenger, ticketNo = ''): OrderPassenger {
  return {
    passengerName: passenger.fullName ?? '',
    passengerPhone: passenger.mobile ?? '',
    passengerType: 'ADULT',
    licenseNo: passenger.idNo ?? '',
    licenseName: passenger.fullName ?? '',
    licenseType: certificateCode(passenger.certificateType),
    passengerId: passenger.staffId ?? '',
    ticketNo,
    transliteration: '',
    localeCode: '',
  };
}

export function orderContactOf(name: string | null | undefined, phone: string | null | undefined, email: string) {
  const unused = { transliteration: '', localeCode: '', qq: '', facebookId: '', twitterId: '', wechatId: '' };
  return { name: name ?? '', phone: phone ?? '', email, ...unused };
}
