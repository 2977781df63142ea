import { type EAgencyOperateType, type EAgencyStatus } from '@models/agency/agency.enums';
import { table } from '../core/database';

/** A travel agency that looks after companies. */
export interface Agency {
  agencyNo: string;
  name: string;
  description: string;
  status: EAgencyStatus;
  email: string;
  mobile: string;
  companyNum: number;
  remark: string;
}

/** An agency user's `Account` has the same id. */
export interface AgencyUser {
  name: string;
  sex?: number;
  avatar?: string;
  roleId?: number;
  agencyId: string;
}

export interface AgencyOperateLog {
  /** The agency user whose action is logged. The app expects this spelling. */
  agency_userId: string;
  agencyId: string;
  companyId?: string;
  staffId?: string;
  type: EAgencyOperateType;
  remark: string;
}

export const agencies = table<Agency>('Agency', {
  module: 'agency',
  operations: { get: 'getAgencyById', find: 'listAgency', create: 'registerAgency' },
});

export const agencyUsers = table<AgencyUser>('AgencyUser', {
  module: 'agency',
  operations: { find: 'listAgencyUser' },
});

export const agencyOperateLogs = table<AgencyOperateLog>('AgencyOperateLog', {
  module: 'agency',
  operations: { create: null, update: null, delete: null },
});
