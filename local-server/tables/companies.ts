import { type EApproveChannel, type EApproveFixedType } from '@models/approval/approval.enums';
import { type EAllowLogin, type ECompanyBudgetType } from '@models/company/company.enums';
import { table } from '../core/database';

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

export const companies = table<Company>('Company', {
  module: 'company',
  operations: { find: 'listCompany', create: 'registerCompany' },
  jsonText: ['approveType', 'appointedPubilcSuppliers'],
});
