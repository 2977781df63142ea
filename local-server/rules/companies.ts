import { EApproveChannel, EApproveFixedType } from '@models/approval/approval.enums';
import { EAllowLogin, ECompanyBudgetType } from '@models/company/company.enums';
import { type Database, type Row } from '../core/database';
import { companies, type Company } from '../tables/companies';
import { policyTerms, travelPolicies } from '../tables/travel-policies';
import { standardTerms } from './travel-policies';
import { addUsualReasons } from './usual-reasons';

/** How a company starts; its administrators change it later. */
export const initialSettings = {
  budgetType: ECompanyBudgetType.DETAIL,
  approveType: { department: EApproveFixedType.NOT_FIXED, project: EApproveFixedType.NOT_FIXED },
  oa: EApproveChannel.VX,
  isConnectDd: false,
  isConnectWechat: false,
  allowLogin: EAllowLogin.ALLOWED,
  points2coinRate: 50,
  scoreRatio: 0.1,
};

export function createCompany(db: Database, name: string, mobile: string): Row<Company> {
  const company = db.table(companies).create({ ...initialSettings, name, mobile });
  addUsualReasons(db, company.id);
  const policy = { companyId: company.id, name: '标准差旅标准', isDefault: true, isOpenAbroad: false };
  db.table(policyTerms).create({ id: db.table(travelPolicies).create(policy).id, ...standardTerms });
  return company;
}
