import { type EHotelLevel, type EPlaneLevel, type ETrainLevel } from '@api/model/enums';
import { table } from '../core/database';

/** The limits are in `Terms`. */
interface TravelPolicy {
  companyId: string;
  name: string;
  /** New staff get this policy. */
  isDefault: boolean;
  isOpenAbroad: boolean;
}

/** A daily allowance for travellers, in yuan. */
export interface Allowance {
  id: string;
  name: string;
  subsidyMoney: number;
  /** The number of days that are paid. 0: all days. */
  subsidyDay: number;
  /** 1: no allowance for Saturdays and Sundays. */
  noSubsidyDaysType: number;
}

/** A travel policy can have separate limits for trips abroad. */
export interface Limits {
  planeLevels: EPlaneLevel[];
  trainLevels: ETrainLevel[];
  hotelLevels: EHotelLevel[];
  /** From 0 (cheapest) to 100 (most comfortable). -1: the policy sets no preference. */
  trafficPrefer: number;
  hotelPrefer: number;
}

/** The app requests these limits and allowances separately from the policy, so they have their own table. */
export interface Terms {
  /** People who travel together get the policy with the highest rank. */
  rank: number;
  domestic: Limits;
  /** Absent if the policy allows no trips abroad. */
  abroad?: Limits;
  allowances: Allowance[];
  /** The company's agreed prices for a hotel night, in yuan, by city code. A budget is never lower. */
  agreedNights?: Record<string, number>;
}

export const travelPolicies = table<TravelPolicy>('TravelPolicy');

/** By policy id. */
export const policyTerms = table<Terms>('PolicyTerms');
