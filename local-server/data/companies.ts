/*
 * Defines the table of companies with its sample rows, and creates further companies while the
 * server runs. Both start from the same initial settings; the samples then override some of them,
 * so that they differ in approval, login and agency. A new company also gets its first reasons in
 * the same call, because those are kept in tables of their own.
 */
import { EApproveChannel, EApproveFixedType } from '@models/approval/approval.enums';
import { EAllowLogin, ECompanyBudgetType } from '@models/company/company.enums';
import { table, type Database, type Row } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { sampleAgency } from './agencies';
import { addUsualReasons } from './company-records';
import { anlan, hemu, people, yunling } from './people';

export interface Company {
  name: string;
  mobile?: string;
  budgetType?: ECompanyBudgetType;
  /** Whether approvers are fixed, for trips that a department or a project pays. */
  approveType?: { department: EApproveFixedType; project: EApproveFixedType };
  oa?: EApproveChannel;
  isConnectDd?: boolean;
  /** Works through WeChat Work. */
  isConnectWechat?: boolean;
  allowLogin: EAllowLogin;
  points2coinRate?: number;
  scoreRatio?: number;
  /** Ids of the public suppliers that the company uses besides its own. */
  appointedPubilcSuppliers?: string[];
  agencyId?: string;
  /** What its agency has noted for bookings. */
  preference?: object;
}

/** How a company starts; its administrators change it later. */
const initial = {
  budgetType: ECompanyBudgetType.DETAIL,
  approveType: { department: EApproveFixedType.NOT_FIXED, project: EApproveFixedType.NOT_FIXED },
  oa: EApproveChannel.VX,
  isConnectDd: false,
  isConnectWechat: false,
  allowLogin: EAllowLogin.ALLOWED,
  points2coinRate: 50,
  scoreRatio: 0.1,
};

/**
 * Later keys win, so the overrides must stay below `...initial`; for a company other than the
 * first, the spread condition is false and adds nothing. The fields in `jsonText` are lists and
 * objects in the rows, and become JSON text only when a row goes over the remote-call channel.
 */
export const companies = table<Company>(
  'Company',
  () =>
    [yunling, hemu, anlan].map((name, at) => ({
      id: sampleId('company', name),
      createdAt: daysAgo(900 - at * 100),
      name,
      mobile: people.find((person) => person.company === name)?.mobile,
      ...initial,
      oa: name === hemu ? EApproveChannel.AUTO : initial.oa,
      ...(name === yunling && {
        approveType: { department: EApproveFixedType.FIXED, project: EApproveFixedType.FIXED },
      }),
      isConnectWechat: name === hemu,
      allowLogin: name === anlan ? EAllowLogin.FORBIDDEN : EAllowLogin.ALLOWED,
      agencyId: name === anlan ? undefined : sampleAgency,
      appointedPubilcSuppliers: [sampleId('supplier', '携程商旅'), sampleId('supplier', '安住酒店')],
    })),
  { jsonText: ['approveType', 'appointedPubilcSuppliers'] },
);

export function createCompany(db: Database, name: string, mobile: string): Row<Company> {
  const company = db.table(companies).create({ ...initial, name, mobile });
  // Needs the id of the row just created, so it can't come first.
  addUsualReasons(db, company.id);
  return company;
}
