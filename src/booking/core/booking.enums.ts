import { type Labels } from '@shared/labels';

/*
 * Some of these enums are copies, because the booking package can't import the host app's code. A test of the host app
 * compares them with the originals.
 */

/** The type of an item of a trip. `OUT_TRIP` is 0, so `if (tripType)` would skip it. */
export enum ETripType {
  OUT_TRIP = 0,
  BACK_TRIP = 1,
  HOTEL = 2,
  SUBSIDY = 3,
}

/** Budgets are shown and checked only if the company's `budgetType` is `DETAIL`: a budget for each item of a trip. */
export enum EBudgetType {
  DETAIL = 2,
}

export enum ECertificateType {
  ID = 1,
  PASSPORT = 2,
  /** travel permit for Hong Kong and Macau */
  HKMTP = 3,
  OTHERS = 4,
}

export const ECertificateTypeText: Labels = {
  [ECertificateType.ID]: '身份证',
  [ECertificateType.PASSPORT]: '护照',
  [ECertificateType.HKMTP]: '港澳通行证',
  [ECertificateType.OTHERS]: '其他',
};

/** The booking service's name for a type of document: `licenseType` in requests, `passengerCertType` in replies. */
export type CertificateCode = keyof typeof ECertificateType;

export function certificateCode(type: ECertificateType): CertificateCode {
  return ECertificateType[type] as CertificateCode;
}

export function certificateTypeOf(code?: string | null): ECertificateType | undefined {
  const type: unknown = ECertificateType[code as CertificateCode];
  return typeof type === 'number' ? type : undefined;
}

export enum ITravelerTypeType {
  STAFF = 0,
  EXTERNAL_TRAVELER = 1,
}

export enum ETrainSeatType {
  BUSINESS_SEAT = 1,
  FIRST_SEAT = 2,
  SECOND_SEAT = 3,
  PRINCIPAL_SEAT = 4,
  SENIOR_SOFT_SLEEPER = 5,
  SOFT_SLEEPER = 6,
  HARD_SLEEPER = 7,
  SOFT_SEAT = 8,
  HARD_SEAT = 9,
  NO_SEAT = 10,
  PNEUMATIC_HORIZONTAL = 11,
}

export const ETrainSeatTypeText: Labels = {
  [ETrainSeatType.BUSINESS_SEAT]: '商务座',
  [ETrainSeatType.FIRST_SEAT]: '一等座',
  [ETrainSeatType.SECOND_SEAT]: '二等座',
  [ETrainSeatType.PRINCIPAL_SEAT]: '特等座',
  [ETrainSeatType.SENIOR_SOFT_SLEEPER]: '高级软卧',
  [ETrainSeatType.SOFT_SLEEPER]: '软卧',
  [ETrainSeatType.HARD_SLEEPER]: '硬卧',
  [ETrainSeatType.SOFT_SEAT]: '软座',
  [ETrainSeatType.HARD_SEAT]: '硬座',
  [ETrainSeatType.NO_SEAT]: '无座',
  [ETrainSeatType.PNEUMATIC_HORIZONTAL]: '动卧',
};

/** The `shape` of an aircraft. */
export enum EPlaneShape {
  NARROW = 'S',
  MEDIUM = 'M',
  WIDE = 'L',
}

export const EPlaneStyleText: Readonly<Partial<Record<string, string>>> = {
  [EPlaneShape.NARROW]: '窄',
  [EPlaneShape.MEDIUM]: '中型',
  [EPlaneShape.WIDE]: '宽',
};

/** The texts for a hotel's `star`. */
export const MHotelLevel: Labels = {
  0: '经济型',
  1: '经济型',
  2: '经济型',
  3: '舒适型',
  4: '高档型',
  5: '豪华型',
};

/** Why the host app refused to create an external contact. For `OTHER`, the reply's message gives the reason. */
export enum EContactRefusal {
  MOBILE_OF_CONTACT = -1,
  MOBILE_OF_STAFF = -2,
  OTHER = 500,
}
