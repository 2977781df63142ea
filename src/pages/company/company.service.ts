import { Injectable } from '@angular/core';
import { API } from '@api/rpc/client';
import { type EApproveChannel } from '@models/approval/approval.enums';
import { type Company } from '@models/company/company';
import { inTime } from '@shared/patience';

/** What proves that the owner wants to hand the company over. */
interface OwnerProof {
  pwd: string;
  msgCode: string;
  /** None before a code was sent. */
  msgTicket?: string;
}

/** What concerns a company as a whole. */
@Injectable({ providedIn: 'root' })
export class CompanyService {
  /** Whatever comes of it, the record shows the channel that the server has then. */
  async changeChannel(company: Company, oa: EApproveChannel): Promise<void> {
    const changed = company.changeOA({ oa });
    const look = () => company.$model.refresh(company);
    inTime(changed).catch(look);
    await changed;
    await look();
  }

  // Nothing in the app uses this yet.
  /** The server takes the new owner's staff id under the name `accountId`. */
  transferOwner(staffId: string, proof: OwnerProof): Promise<unknown> {
    return API.module('staff').transferOwner({ ...proof, accountId: staffId });
  }

  // Nothing in the app uses this yet.
  /** The user's companies; `choiced` is a remark that the server may add to a name. */
  ownCompanies(): Promise<{ id: string; name: string; choiced?: string }[] | null | undefined> {
    return API.module('company').getSelfCompanies();
  }
}
