/*
 * Builds a sample travel agency, its two users and a log of their work for client companies. The
 * agency's id and the list of people are shared, so users and log entries refer to the same
 * records, and other samples can link to them too.
 */
import { EAgencyOperateType, EAgencyStatus } from '@models/agency/agency.enums';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { agencies, agencyOperateLogs, agencyUsers } from '../tables/agencies';
import { hemu, yunling } from './people';

export const sampleAgency = sampleId('agency', '杭州行远商旅服务有限公司');

/** Agency users sign in with their mobile numbers like staff, but belong to no company. */
export const agencyPeople = [
  { name: '宋嘉言', mobile: '13600000001', email: 'song.jiayan@xingyuan.example', isFemale: false },
  { name: '钟离月', mobile: '13600000002', email: 'zhongli.yue@xingyuan.example', isFemale: true },
].map((person) => ({ id: sampleId('account', person.name), ...person }));

/**
 * The agency's mobile number is that of its first user.
 */
export const agencySamples = samplesOf(agencies, () => [
  {
    id: sampleAgency,
    createdAt: daysAgo(1000),
    agencyNo: 'AG0001',
    name: '杭州行远商旅服务有限公司',
    description: '为长三角企业提供差旅管理服务',
    status: EAgencyStatus.ACTIVE,
    email: 'service@xingyuan.example',
    mobile: agencyPeople[0].mobile,
    companyNum: 2,
    remark: '',
  },
]);

/**
 * Uses the ids already set in `agencyPeople`, which the log entries also refer to. The first user
 * gets role 0, the second role 1.
 */
export const agencyUserSamples = samplesOf(agencyUsers, () =>
  agencyPeople.map(({ id, name, isFemale }, at) => ({
    id,
    createdAt: daysAgo(990 - at),
    name,
    sex: isFemale ? 2 : 1,
    roleId: at,
    agencyId: sampleAgency,
  })),
);

/**
 * The remainders mix users, companies and types. Entry 4 is by the first user, 62 days ago, for
 * `hemu`, and adds company coins; entry 3 adds staff coins for `yunling`.
 */
export const agencyOperateLogSamples = samplesOf(agencyOperateLogs, () =>
  Array.from({ length: 24 }, (_, at) => ({
    id: sampleId('agencyOperateLog', at),
    createdAt: daysAgo(at * 15 + 2),
    agency_userId: agencyPeople[at % 2].id,
    agencyId: sampleAgency,
    companyId: sampleId('company', at % 4 ? yunling : hemu),
    ...(at % 3
      ? { type: EAgencyOperateType.ADD_COMPANY_COIN, remark: '季度帆币充值' }
      : {
          type: EAgencyOperateType.ADD_STAFF_COIN,
          staffId: sampleId('staff', at % 4 ? yunling : hemu, '沈知远'),
          remark: '差旅节省奖励',
        }),
  })),
);
