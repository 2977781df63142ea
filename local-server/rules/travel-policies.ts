/*
 * Finds the travel terms that apply to people, with `standardTerms` as the fallback wherever a
 * policy has none. For a group, `highestPolicyId` first picks one policy, and its id then goes to
 * `budgetTermsOf`, which adds the hotel prices agreed by the company.
 */
import { EHotelLevel, EPlaneLevel, ETrainLevel } from '@api/model/enums';
import { type Database } from '../core/database';
import { sampleId } from '../core/samples';
import { accordHotels } from '../tables/accord-hotels';
import { policyTerms, type Allowance, type Limits, type Terms } from '../tables/travel-policies';

const { ECONOMY } = EPlaneLevel;
const { SECOND_SEAT, HARD_SLEEPER } = ETrainLevel;
const { TWO_STAR, THREE_STAR } = EHotelLevel;

/**
 * `prefer` counts for both transport and hotels.
 */
export const limits = (
  planeLevels: EPlaneLevel[],
  trainLevels: ETrainLevel[],
  hotelLevels: EHotelLevel[],
  prefer: number,
) => ({
  planeLevels,
  trainLevels,
  hotelLevels,
  trafficPrefer: prefer,
  hotelPrefer: prefer,
});

export const allowance = (name: string, subsidyMoney: number, noSubsidyDaysType = 0): Allowance => ({
  id: sampleId('allowance', name, subsidyMoney),
  name,
  subsidyMoney,
  subsidyDay: 0,
  noSubsidyDaysType,
});

/** The terms for people without a travel policy. */
export const standardTerms: Terms = {
  rank: 1,
  domestic: limits([ECONOMY], [SECOND_SEAT, HARD_SLEEPER], [TWO_STAR, THREE_STAR], 30),
  allowances: [allowance('餐饮补助', 100), allowance('市内交通补助', 50, 1)],
};

export const termsOf = (db: Database, policyId: string | undefined): Terms =>
  db.table(policyTerms).get(policyId) ?? standardTerms;

export function budgetTermsOf(db: Database, policyId: string | undefined, companyId: string): Terms {
  const agreed = db.table(accordHotels).find({ where: { companyId } });
  // Keyed by city code. If a city has several agreed hotels, the last one found counts.
  const agreedNights = Object.fromEntries(agreed.map(({ cityCode, accordPrice }) => [cityCode, Number(accordPrice)]));
  // Makes a copy, since `standardTerms` is a shared object that must not get one company's prices.
  return { ...termsOf(db, policyId), agreedNights };
}

/** Without limits for trips abroad, a policy's limits at home apply there, too. */
export const limitsAt = (terms: Terms, isAbroad: boolean): Limits => (isAbroad && terms.abroad) || terms.domestic;

/** People who travel together get the policy with the highest rank. */
export function highestPolicyId(db: Database, travellers: readonly { travelPolicyId?: string }[]): string | undefined {
  // `map` makes a new array, so sorting leaves the caller's list alone.
  const ids = travellers.map(({ travelPolicyId }) => travelPolicyId);
  // `sort` puts undefined ids last without comparing them, so any policy wins over none, whatever
  // its rank. The result is undefined only if nobody has a policy. Equal ranks keep the order of
  // the travellers.
  return ids.sort((a, b) => termsOf(db, b).rank - termsOf(db, a).rank)[0];
}
