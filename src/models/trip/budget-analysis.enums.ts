import { type ERecommendTrafficType } from '../recommendation/recommendation.enums';

/** What a budget is analysed as. */
export enum ERouteType {
  TRAFFIC = 1,
  HOTEL = 2,
}

/** The option that the budget service has ranked first, among the prices that it has found. Amounts are yuan. */
export interface BudgetSegment {
  type: ERouteType;
  trafficType?: ERecommendTrafficType;
  /** Of a journey, in minutes. */
  duration?: number;
  /** Of a hotel, from 1 to 6. */
  star?: number | string;
  lowestPrice: number;
  highestPrice: number;
  /** The budget. */
  price: number;
}

export interface BudgetAnalysis {
  /** What the option has scored for, in the server's own words. */
  rankingDetails?: string[];
  /** Only the first counts. */
  segments: BudgetSegment[];
  /** The company's booking preferences: the JSON text of a list of `BookingPreference`. */
  preferSet?: string;
}

export interface BookingPreference {
  name: string;
  options?: {
    cheapSuppliers?: string[];
    /** Up to so many minutes the train is preferred. */
    trainDuration?: number;
  };
}

/** What a feedback is about. */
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
  /** Staff id. */
  submitter: string;
}
