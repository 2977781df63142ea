/*
 * Creates a company together with the rows that go with it: usual reasons, a default travel
 * policy, a default ride policy and a credit account. The company comes first, because the other
 * rows need its id. `usualRidePolicy` later finds the ride policy by its `isDefault` flag.
 */
import { EApproveChannel, EApproveFixedType } from '@models/approval/approval.enums';
import { EAllowLogin, ECompanyBudgetType } from '@models/company/company.enums';
import { EPaymentMethod } from '../../src/pay/client/payment-method';
import { type Database, type Row } from '../core/database';
import { companies, type Company } from '../tables/companies';
import { moneyAccounts } from '../tables/pay';
import { ridePolicies } from '../tables/ride-policies';
import { policyTerms, travelPolicies } from '../tables/travel-policies';
import { standardTerms } from './travel-policies';
import { addUsualReasons } from './usual-reasons';

/** Administrators can change these settings later, except for `allowLogin`. */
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
  // The settings are copied into the new row, so a later change to `initialSettings` affects new
  // companies but not existing ones.
  const company = db.table(companies).create({ ...initialSettings, name, mobile });
  addUsualReasons(db, company.id);
  const policy = { companyId: company.id, name: '标准差旅标准', isDefault: true, isOpenAbroad: false };
  // The inner `create` runs first, because the terms are stored under the same id as their policy.
  // Whoever has the policy's id can therefore get its terms directly.
  db.table(policyTerms).create({ id: db.table(travelPolicies).create(policy).id, ...standardTerms });
  // Without `isDefault: true`, `usualRidePolicy` would find nothing for this company.
  db.table(ridePolicies).create({ companyId: company.id, name: '市内用车', status: 1, isDefault: true });
  const credit = { type: EPaymentMethod.CREDIT_ACCOUNT, name: '差旅授信', status: 1, balance: 5_000_000 };
  db.table(moneyAccounts).create({ companyId: company.id, ...credit });
  return company;
}

/** The policy for car rides that new staff get. Undefined if they may not order cars. */
export const usualRidePolicy = (db: Database, companyId: string) =>
  db.table(ridePolicies).first({ companyId, isDefault: true })?.id;
