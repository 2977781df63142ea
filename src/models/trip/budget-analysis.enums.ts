import { type ERecommendTrafficType } from '../recommendation/recommendation.enums';

export enum ERouteType {
  TRAFFIC = 1,
  HOTEL = 2,
}

/**
 * The best flight, train or hotel that the budget service has found, with the price range of all options. Amounts are
 * in yuan.
 */
export interface BudgetSegment {
  type: ERouteType;
  trafficType?: ERecommendTrafficType;
  /** In minutes. Undefined for a hotel. */
  duration?: number;
  /** Stars of a hotel, from 1 to 6. */
  star?: number | string;
  lowestPrice: number;
  highestPrice: number;
  /** The budget for this flight, train or hotel. */
  price: number;
}

export interface BudgetAnalysis {
  /** The ranking criteria that the recommended flight, train or hotel meets, as the server's texts. */
  rankingDetails?: string[];
  /** The app only uses the first entry. */
  segments: BudgetSegment[];
  /** The company's booking preferences: a list of `BookingPreference`, as JSON text. */
  preferSet?: string;
}

export interface BookingPreference {
  name: string;
  options?: {
    cheapSuppliers?: string[];
    /** The company prefers trains for journeys up to this duration, in minutes. */
    trainDuration?: number;
  };
}

/** The kind of record that the user rates. `outId` is its id. */
export enum EFeedbackOutIdType {
  APPROVEID = 1,
  AUDITID = 2,
  TRIPID = 3,
  RECOMMEND = 4,
  OTHER = 5,
  TRIPDETAIL = 6,
}

export const satisfactionType = { unsatisfied: 0, satisfied: 100 } as const;

export interface BudgetFeedback {
  budgetId?: string;
  outId: string;
  outIdType: EFeedbackOutIdType;
  satisfaction: number;
  remark: string;
  /** A staff id. */
  submitter: string;
}
