/*
 * Defines a few levels of travel terms and offers them to the companies under different policy
 * names. Each pair of company and policy becomes two records with the same id, one for the policy
 * and one for its terms. The trip samples look up the terms by that id.
 */
import { EHotelLevel, EPlaneLevel, ETrainLevel } from '@api/model/enums';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { allowance, limits, standardTerms } from '../rules/travel-policies';
import { policyTerms, type Terms, travelPolicies } from '../tables/travel-policies';
import { anlan, hemu, yunling } from './people';

const { ECONOMY, PREMIUM_ECONOMY, BUSINESS } = EPlaneLevel;
const { SECOND_SEAT, FIRST_SEAT, BUSINESS_SEAT, SOFT_SLEEPER } = ETrainLevel;
const { TWO_STAR, THREE_STAR, FOUR_STAR, FIVE_STAR } = EHotelLevel;

/**
 * Has no `abroad` part, and so its policies are closed for trips abroad.
 */
const modest: Terms = {
  rank: 0,
  domestic: limits([ECONOMY], [SECOND_SEAT], [TWO_STAR], -1),
  allowances: [],
};

/**
 * The list of train seats is empty for trips abroad.
 */
const raised: Terms = {
  rank: 2,
  domestic: limits([ECONOMY], [SECOND_SEAT, FIRST_SEAT, SOFT_SLEEPER], [THREE_STAR, FOUR_STAR], 50),
  abroad: limits([ECONOMY, PREMIUM_ECONOMY], [], [THREE_STAR, FOUR_STAR], 50),
  allowances: [allowance('餐饮补助', 150), allowance('市内交通补助', 80, 1)],
};

const highest: Terms = {
  rank: 3,
  domestic: limits([ECONOMY, BUSINESS], [FIRST_SEAT, BUSINESS_SEAT], [FOUR_STAR, FIVE_STAR], 80),
  abroad: limits([ECONOMY, BUSINESS], [], [FOUR_STAR, FIVE_STAR], 80),
  allowances: [allowance('餐饮补助', 200), allowance('市内交通补助', 120, 1)],
};

/**
 * Staff samples refer to these three names, so a company that lacks one would have staff with a
 * policy id that leads nowhere.
 */
const everywhere = { 标准: standardTerms, 经理: raised, 高管: highest };

/** The first policy of a company is its default. */
const offered: Record<string, Record<string, Terms>> = {
  [yunling]: {
    ...everywhere,
    总监: raised,
    海外业务: raised,
    外聘专家: raised,
    销售: standardTerms,
    售前顾问: standardTerms,
    实施工程师: standardTerms,
    售后服务: standardTerms,
    校园招聘: modest,
    实习生: modest,
  },
  [hemu]: everywhere,
  [anlan]: everywhere,
};

/**
 * `at` counts within one company, so that each gets its own default policy at position 0.
 */
const samples = Object.entries(offered).flatMap(([company, policies]) =>
  Object.entries(policies).map(([name, terms], at) => ({
    id: sampleId('travelPolicy', company, name),
    company,
    name,
    terms,
    at,
  })),
);

/**
 * Policies are 20 days apart, with the default as the oldest. The twelfth and last one of 云岭 dates
 * from 700 - 11 × 20 = 480 days ago.
 */
export const travelPolicySamples = samplesOf(travelPolicies, () =>
  samples.map(({ id, company, name, terms, at }) => ({
    id,
    createdAt: daysAgo(700 - at * 20),
    companyId: sampleId('company', company),
    name: `${name}差旅标准`,
    isDefault: at === 0,
    isOpenAbroad: !!terms.abroad,
  })),
);

/**
 * Shares the ids with the policies above, which is what connects the two tables.
 */
export const policyTermSamples = samplesOf(policyTerms, () => samples.map(({ id, terms }) => ({ id, ...terms })));

/**
 * Falls back to the standard terms if the id is undefined or unknown.
 */
export const sampleTermsOf = (policyId: string | undefined): Terms =>
  samples.find(({ id }) => id === policyId)?.terms ?? standardTerms;
