import { type EApproveChannel, type EApproveFixedType } from '@models/approval/approval.enums';
import { type EAllowLogin, type ECompanyBudgetType } from '@models/company/company.enums';
import { table } from '../core/database';

export interface Company {
  name: string;
  mobile?: string;
  budgetType?: ECompanyBudgetType;
  /** Whether trips have a fixed approver, depending on who pays for them. */
  approveType?: { department: EApproveFixedType; project: EApproveFixedType };
  oa?: EApproveChannel;
  isConnectDd?: boolean;
  /** Whether the company uses the app in WeChat Work. */
  isConnectWechat?: boolean;
  allowLogin: EAllowLogin;
  points2coinRate?: number;
  scoreRatio?: number;
  /** Ids of the public suppliers that the company uses besides its own. */
  appointedPubilcSuppliers?: string[];
  agencyId?: string;
  /** Preferences for bookings, entered by the company's travel agency. */
  preference?: object;
}

export const companies = table<Company>('Company', {
  module: 'company',
  operations: { find: 'listCompany', create: 'registerCompany' },
  jsonText: ['approveType', 'appointedPubilcSuppliers'],
});
