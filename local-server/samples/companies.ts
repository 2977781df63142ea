/*
 * Builds three sample companies that differ in approval, sign-in and agency settings, so that each
 * variant can be tried.
 */
import { EApproveChannel, EApproveFixedType } from '@models/approval/approval.enums';
import { EAllowLogin } from '@models/company/company.enums';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { initialSettings } from '../rules/companies';
import { companies } from '../tables/companies';
import { sampleAgency } from './agencies';
import { anlan, hemu, people, yunling } from './people';

/**
 * `initialSettings` is spread before the settings that differ, since later fields win. `hemu`
 * approves automatically, `yunling` uses fixed approvers, and `anlan` forbids sign-in and has no
 * agency. The mobile number is that of the first person listed for the company.
 */
export const companySamples = samplesOf(companies, () =>
  [yunling, hemu, anlan].map((name, at) => ({
    id: sampleId('company', name),
    createdAt: daysAgo(900 - at * 100),
    name,
    mobile: people.find((person) => person.company === name)?.mobile,
    ...initialSettings,
    oa: name === hemu ? EApproveChannel.AUTO : initialSettings.oa,
    ...(name === yunling && {
      approveType: { department: EApproveFixedType.FIXED, project: EApproveFixedType.FIXED },
    }),
    isConnectWechat: name === hemu,
    allowLogin: name === anlan ? EAllowLogin.FORBIDDEN : EAllowLogin.ALLOWED,
    agencyId: name === anlan ? undefined : sampleAgency,
    appointedPubilcSuppliers: [sampleId('supplier', '携程商旅'), sampleId('supplier', '安住酒店')],
  })),
);
