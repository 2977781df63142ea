import { type ModelObject } from '@api/model';
import { type IdentityInfo } from './identity-info';
import { type Staff } from './staff';
import { type ECertificateType } from './staff.enums';

/** The server leaves undefined fields unchanged. */
type DocumentValues = {
  [Field in Exclude<keyof IdentityInfo, keyof ModelObject | 'id'>]?: IdentityInfo[Field] | null;
};

/** The operations that load, save and delete staff records are in `entity-table.ts` instead. */
interface StaffApi {
  /** Includes the user's records in companies whose staff may not log in. */
  getStaffsByAccountId(): Promise<Staff[]>;
  /** The user's own staff record in this company. */
  getCompanyStaff(company: { companyId: string }): Promise<Staff | null>;

  // The next three operations change the login account. `id` can be that of any of the person's staff records.
  modifyMobile(change: {
    id: string;
    mobile: string;
    pwd: string;
    msgCode: string;
    msgTicket: string;
  }): Promise<unknown>;
  modifyEmail(change: { id: string; email: string; pwd: string }): Promise<unknown>;
  modifyPwd(change: { id: string; newPwd: string; pwd: string }): Promise<unknown>;

  /** Makes another staff member the owner of the company. `accountId` is that person's staff id. */
  transferOwner(request: { accountId: string; pwd: string; msgCode: string; msgTicket?: string }): Promise<unknown>;

  // The next three operations also serve external contacts. Each person has at most one document of each type.
  getIdentityInfoBy(which: { staffId: string; certificateType: ECertificateType }): Promise<IdentityInfo | null>;
  createIdentityInfo(values: DocumentValues): Promise<unknown>;
  updateIdentityInfo(id: string, values: DocumentValues): Promise<unknown>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    staff: StaffApi;
  }
}
