import { Injectable } from '@angular/core';
import { API } from '@api/rpc/client';
import { type EApproveChannel } from '@models/approval/approval.enums';
import { type Company } from '@models/company/company';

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
  /** The record that all pages share shows the new channel at once, and the former one again after a refusal. */
  async changeChannel(company: Company, oa: EApproveChannel): Promise<void> {
    const former = company.oa;
    company.oa = oa;
    try {
      await company.changeOA({ oa });
    } catch (error) {
      company.oa = former;
      throw error;
    }
  }

  /** The server takes the new owner's staff id under the name `accountId`. */
  transferOwner(staffId: string, proof: OwnerProof): Promise<unknown> {
    return API.module('staff').transferOwner({ ...proof, accountId: staffId });
  }

  /** The user's companies; `choiced` is a remark that the server may add to a name. */
  ownCompanies(): Promise<{ id: string; name: string; choiced?: string }[] | null | undefined> {
    return API.module('company').getSelfCompanies();
  }
}
