import { type ModelObject } from '@api/model';
import { type IdentityInfo } from './identity-info';
import { type Staff } from './staff';
import { type ECertificateType } from './staff.enums';

/** The fields of an identity document. Those that are missing stay as they are. */
type DocumentValues = {
  [Field in Exclude<keyof IdentityInfo, keyof ModelObject | 'id'>]?: IdentityInfo[Field] | null;
};

/** What the server's module `staff` offers beside the stores' operations. */
interface StaffApi {
  /** All memberships of the person who asks, also those in companies that forbid the login. */
  getStaffsByAccountId(): Promise<Staff[]>;
  /** The membership of the person who asks in one company. */
  getCompanyStaff(company: { companyId: string }): Promise<Staff | null>;

  // The login is changed for all memberships. `id` is that of one of them.
  modifyMobile(change: {
    id: string;
    mobile: string;
    pwd: string;
    msgCode: string;
    msgTicket: string;
  }): Promise<unknown>;
  modifyEmail(change: { id: string; email: string; pwd: string }): Promise<unknown>;
  modifyPwd(change: { id: string; newPwd: string; pwd: string }): Promise<unknown>;

  /** Hands the company over. `accountId` is the new owner's staff id here. */
  transferOwner(request: { accountId: string; pwd: string; msgCode: string; msgTicket?: string }): Promise<unknown>;

  // A member of staff or an external contact has one document of each type.
  getIdentityInfoBy(which: { staffId: string; certificateType: ECertificateType }): Promise<IdentityInfo | null>;
  createIdentityInfo(values: DocumentValues): Promise<unknown>;
  updateIdentityInfo(id: string, values: DocumentValues): Promise<unknown>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    staff: StaffApi;
  }
}
