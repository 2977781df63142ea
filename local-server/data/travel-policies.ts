import { table } from '../core/database';
import { sampleId } from '../core/samples';
import { anlan, hemu, yunling } from './people';

/** What a company allows its travellers. */
export interface TravelPolicy {
  companyId: string;
  name: string;
  /** New staff get it. */
  isDefault: boolean;
  isOpenAbroad: boolean;
}

export const travelPolicies = table<TravelPolicy>('TravelPolicy', () =>
  [yunling, hemu, anlan].flatMap((company) =>
    ['标准', '经理', '高管'].map((name, at) => ({
      id: sampleId('travelPolicy', company, name),
      companyId: sampleId('company', company),
      name: `${name}差旅标准`,
      isDefault: at === 0,
      isOpenAbroad: at > 0,
    })),
  ),
);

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

const allowance = (name: string, subsidyMoney: number, noSubsidyDaysType = 0): Allowance => ({
  id: sampleId('allowance', name),
  name,
  subsidyMoney,
  subsidyDay: 0,
  noSubsidyDaysType,
});

export const allowances = [allowance('餐饮补助', 100), allowance('市内交通补助', 50, 1)];
