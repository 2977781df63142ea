import { Injectable } from '@angular/core';
import { API } from '@api/rpc/client';
import { type EApproveChannel } from '@models/approval/approval.enums';
import { type Company } from '@models/company/company';
import { withTimeout } from '@shared/timeouts';

/** Proves that the owner wants to transfer the company. */
interface OwnerProof {
  pwd: string;
  msgCode: string;
  /** Undefined before the user has requested a code. */
  msgTicket?: string;
}

@Injectable({ providedIn: 'root' })
export class CompanyService {
  /** Reloads the company's record even after an error or timeout, to show the setting that the server has stored. */
  async changeChannel(company: Company, oa: EApproveChannel): Promise<void> {
    const changed = company.changeOA({ oa });
    const look = () => company.$model.refresh(company);
    withTimeout(changed).catch(look);
    await changed;
    await look();
  }

  // Nothing in the app uses this yet.
  /** The server expects the new owner's staff id in the field `accountId`. */
  transferOwner(staffId: string, proof: OwnerProof): Promise<unknown> {
    return API.module('staff').transferOwner({ ...proof, accountId: staffId });
  }

  // Nothing in the app uses this yet.
  /** `choiced` is a remark to show after the name. */
  ownCompanies(): Promise<{ id: string; name: string; choiced?: string }[] | null | undefined> {
    return API.module('company').getSelfCompanies();
  }
}
