/** A city as the package keeps it. */
export interface BookingCity {
  id: string;
  name: string;
  shortName: string;
  isAbroad?: boolean;
  latitude?: number;
  longitude?: number;
  letter?: string;
  parentId?: string | null;
  pinyin?: string;
  timezone?: string;
}

/** An identity document of a traveller. `certificateType`: 1 identity card, 2 passport, 3 pass for Hong Kong and Macao, 4 others. */
export interface TravellerDocument {
  certificateType: number;
  idNo: string;
  fullName: string;
  mobile: string;
  /** The traveller's id. */
  staffId: string;
}

export interface BookingTraveller {
  /** The type of the document used last. */
  lastCheckType: number;
  /** The documents by their types. */
  CertificatesObj: Record<number, TravellerDocument>;
}

/**
 * What a list of flights, trains or hotels starts with. Texts are empty where no approved trip stands behind the
 * search. Dates are written "YYYY-MM-DD".
 */
export interface BookingSearchParams {
  /** A journey has the first three, a stay the last three. */
  searchObj: { departCity?: BookingCity; date?: string; arriveCity: BookingCity; inDate?: string; outDate?: string };
  /** Who travels: with their documents, or by their ids alone. */
  travellerList?: BookingTraveller[];
  travellerIds?: string[];
  contact: { name: string; mobile: string; companyId: string };
  tripId: string;
  /** The trip detail, under the name that the list knows it by: flights the first, trains and hotels the second. */
  tripDetailId?: string;
  detailId?: string;
  tripType: number | '';
  /** The place that a hotel should be near. */
  landmark?: { latitude: number | null; longitude: number | null; name: string | null };
  orderOptions: {
    organizeType: string;
    organizeId: string;
    causeType: string;
    cause: string;
    costCenterId: string;
  };
}
