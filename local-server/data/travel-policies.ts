import { EHotelLevel, EPlaneLevel, ETrainLevel } from '@api/model/enums';
import { table } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { anlan, hemu, yunling } from './people';

/** What a company allows its travellers. The app only reads policies, so their terms stand in this file. */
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

export interface Terms {
  /** Among fellow travellers the terms of the highest rank hold. */
  rank: number;
  domestic: Limits;
  /** Only of policies that allow trips abroad. */
  abroad?: Limits;
  allowances: Allowance[];
}

const { ECONOMY, PREMIUM_ECONOMY, BUSINESS } = EPlaneLevel;
const { SECOND_SEAT, FIRST_SEAT, BUSINESS_SEAT, HARD_SLEEPER, SOFT_SLEEPER } = ETrainLevel;
const { TWO_STAR, THREE_STAR, FOUR_STAR, FIVE_STAR } = EHotelLevel;

const limits = (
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

const allowance = (name: string, subsidyMoney: number, noSubsidyDaysType = 0): Allowance => ({
  id: sampleId('allowance', name, subsidyMoney),
  name,
  subsidyMoney,
  subsidyDay: 0,
  noSubsidyDaysType,
});

const modest: Terms = {
  rank: 0,
  domestic: limits([ECONOMY], [SECOND_SEAT], [TWO_STAR], -1),
  allowances: [],
};

const standard: Terms = {
  rank: 1,
  domestic: limits([ECONOMY], [SECOND_SEAT, HARD_SLEEPER], [TWO_STAR, THREE_STAR], 30),
  allowances: [allowance('餐饮补助', 100), allowance('市内交通补助', 50, 1)],
};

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

const everywhere = { 标准: standard, 经理: raised, 高管: highest };

/** The first policy of a company is its default. */
const offered: Record<string, Record<string, Terms>> = {
  [yunling]: {
    ...everywhere,
    总监: raised,
    海外业务: raised,
    外聘专家: raised,
    销售: standard,
    售前顾问: standard,
    实施工程师: standard,
    售后服务: standard,
    校园招聘: modest,
    实习生: modest,
  },
  [hemu]: everywhere,
  [anlan]: everywhere,
};

const samples = Object.entries(offered).flatMap(([company, policies]) =>
  Object.entries(policies).map(([name, terms], at) => ({
    id: sampleId('travelPolicy', company, name),
    company,
    name,
    terms,
    at,
  })),
);

export const travelPolicies = table<TravelPolicy>('TravelPolicy', () =>
  samples.map(({ id, company, name, terms, at }) => ({
    id,
    createdAt: daysAgo(700 - at * 20),
    companyId: sampleId('company', company),
    name: `${name}差旅标准`,
    isDefault: at === 0,
    isOpenAbroad: !!terms.abroad,
  })),
);

/** Somebody without a policy travels on the standard terms. */
export function termsOf(policyId: string | undefined): Terms {
  return samples.find(({ id }) => id === policyId)?.terms ?? standard;
}

/** Terms without limits of their own for trips abroad have those for home. */
export const limitsAt = (terms: Terms, isAbroad: boolean): Limits => (isAbroad && terms.abroad) || terms.domestic;

/** The policy that holds for people who travel together. */
export function highestPolicyId(travellers: readonly { travelPolicyId?: string }[]): string | undefined {
  const ids = travellers.map(({ travelPolicyId }) => travelPolicyId);
  return ids.sort((a, b) => termsOf(b).rank - termsOf(a).rank)[0];
}
