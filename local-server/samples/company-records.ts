/*
 * Builds sample company records: reasons for trips and for booking over budget, staff exempt from
 * approval, and account movements. The reasons come from the same function that new companies use.
 */
import { EMoneyChangeType } from '@models/company/company.enums';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { reasonsOf, usualCount } from '../rules/usual-reasons';
import { moneyChanges, noNeedApproveUsers, premiumRules, reasonTemplates } from '../tables/company-records';
import { anlan, hemu, yunling } from './people';

const companyId = sampleId('company', yunling);

/**
 * The first company gets the full lists, the other two only as many as a new company.
 */
const sampleReasons = [
  reasonsOf(companyId),
  ...[hemu, anlan].map((name) => reasonsOf(sampleId('company', name), usualCount)),
];
/**
 * Passed straight to `map`, which supplies the position. Later reasons are a day newer each, so
 * sorting by date keeps their order.
 */
const dated = <R>(record: R, at: number) => ({ ...record, createdAt: daysAgo(400 - at) });

export const reasonTemplateSamples = samplesOf(reasonTemplates, () =>
  sampleReasons.flatMap(({ trips }) => trips.map(dated)),
);

export const premiumRuleSamples = samplesOf(premiumRules, () =>
  sampleReasons.flatMap(({ premiums }) => premiums.map(dated)),
);

export const noNeedApproveUserSamples = samplesOf(noNeedApproveUsers, () => [
  {
    id: sampleId('noNeedApproveUser', '沈知远'),
    companyId,
    staffId: sampleId('staff', yunling, '沈知远'),
    name: '沈知远',
    mobile: '13800000001',
  },
]);

/**
 * Every sixth entry, starting with the first, is a top-up of 50000. Others are charges, such as
 * 1280.5 + 37 = 1317.5 for entry 1.
 */
export const moneyChangeSamples = samplesOf(moneyChanges, () =>
  Array.from({ length: 24 }, (_, at) => ({
    id: sampleId('moneyChange', at),
    createdAt: daysAgo(at * 9),
    companyId,
    userId: sampleId('staff', yunling, '罗文静'),
    money: at % 6 ? 1280.5 + at * 37 : 50000,
    channel: 0,
    status: 1,
    type: at % 6 ? EMoneyChangeType.CONSUME : EMoneyChangeType.INCOME,
    remark: at % 6 ? '差旅订单扣款' : '企业账户充值',
  })),
);
