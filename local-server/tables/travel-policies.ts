import { type EHotelLevel, type EPlaneLevel, type ETrainLevel } from '@api/model/enums';
import { table } from '../core/database';

/** What a company allows its travellers. */
interface TravelPolicy {
  companyId: string;
  name: string;
  /** New staff get it. */
  isDefault: boolean;
  isOpenAbroad: boolean;
}

/** What travellers get for each day, in yuan. */
export interface Allowance {
  id: string;
  name: string;
  subsidyMoney: number;
  /** Days that are paid; 0 means all. */
  subsidyDay: number;
  /** 1: nothing on Saturdays and Sundays. */
  noSubsidyDaysType: number;
}

/** The limits of a policy at home or abroad. */
export interface Limits {
  planeLevels: EPlaneLevel[];
  trainLevels: ETrainLevel[];
  hotelLevels: EHotelLevel[];
  /** From 0, the cheapest, to 100, the most comfortable; -1 where the policy leaves it open. */
  trafficPrefer: number;
  hotelPrefer: number;
}

/** What a policy gives its travellers. The app asks for each part by itself, so this is no part of the policy's record. */
export interface Terms {
  /** Among fellow travellers the terms of the highest rank hold. */
  rank: number;
  domestic: Limits;
  /** Only of policies that allow trips abroad. */
  abroad?: Limits;
  allowances: Allowance[];
  /** What the company has agreed for a hotel night, in yuan, by city. The budget always reaches for it. */
  agreedNights?: Record<string, number>;
}

export const travelPolicies = table<TravelPolicy>('TravelPolicy');

/** Under the ids of the policies. */
export const policyTerms = table<Terms>('PolicyTerms');
