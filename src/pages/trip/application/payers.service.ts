/*
 * Asks the host's HTTP API who approves a trip and which cost centres can be charged. The methods
 * share no state and can be called in any order, but they differ in how they fail. Lookups wrapped
 * in `orNothing` log the error and give an empty answer, while `getCostCenters` and a rejected
 * request in `getApproveUser` pass the error on to the caller.
 */
import { Injectable, inject } from '@angular/core';
import { HostApi, type Reply, succeeded } from '@api/http/host-api';
import { EApproveFixedType } from '@models/approval/approval.enums';
import { type Staff } from '@models/staff/staff';
import { EFeeCollectedType } from '@models/trip/trip.enums';
import { asRecord } from '@shared/as-record';
import { withTimeout, answerTimeout } from '@shared/timeouts';
import { urlPath } from '@shared/url-path';
import { type Named } from './trip-define';

type FixedKinds = Record<'department' | 'project', EApproveFixedType>;

/** The approvers and cost centres that the company has set for departments and projects. */
@Injectable({ providedIn: 'root' })
export class PayersService {
  private readonly host = inject(HostApi);

  /**
   * The staff id of the approver that the company has fixed for this payer. Undefined if there is none, or if the
   * server refuses.
   */
  async getApproveUser(
    staff: Staff,
    payerId: string,
    type: EFeeCollectedType | undefined,
  ): Promise<string | undefined> {
    const kinds = asRecord<FixedKinds>(staff.company?.approveType);
    // Any type other than PROJECT, even undefined, is treated as a department.
    const kind = type === EFeeCollectedType.PROJECT ? kinds?.project : kinds?.department;
    // Also ends here, without a request, if the company has no setting for this kind of payer.
    if (kind !== EApproveFixedType.FIXED) return undefined;
    const body = { id: staff.id, type, costCenterId: payerId };
    const reply = await this.host.raw.query<Reply<{ id: string }>>(urlPath`/api/v1/approveuser/get`, body);
    return succeeded(reply) ? reply.data?.id : undefined;
  }

  /**
   * An empty list can mean that there is no process or that the request failed. The caller can't
   * tell the two apart.
   */
  async getApprovalProcessByCompanyId(id: string): Promise<unknown[]> {
    return (
      (await orNothing(() => this.host.get<unknown[]>(urlPath`/api/v1/approvalProcess/findAps`, { params: { id } }))) ??
      []
    );
  }

  async getApprovalStreamByStaff(
    id: string,
    departmentId: string | null,
    projectId: string | null,
  ): Promise<unknown[]> {
    // Without a department or a project there is nothing to ask about, so no request is sent.
    if (!departmentId && !projectId) return [];
    const body = { id, departmentId, projectId };
    return (await orNothing(() => this.host.query<unknown[]>(urlPath`/api/v1/approvalProcess/getStream`, body))) ?? [];
  }

  async getCostCenters(payerId: string): Promise<Named[]> {
    const path = urlPath`/api/v1/costCenter/getStaffRelatedNewCostCenter/${payerId}`;
    const lists = await this.host.get<Record<string, Named[] | null> | null>(path);
    // Takes only the first entry of each list and skips null or empty lists: { a: [x, y], b: null,
    // c: [] } gives [x].
    return Object.values(lists ?? {}).flatMap((list) => list?.[0] ?? []);
  }

  async getCostCenterById(id: string | undefined): Promise<Named | undefined> {
    if (!id) return undefined;
    // Waits only half the usual time. The timeout sits inside `orNothing`, so its error also
    // becomes undefined.
    return orNothing(() => withTimeout(this.host.get<Named>(urlPath`/api/v1/costCenter/${id}`), answerTimeout / 2));
  }
}

/** Returns undefined if the request fails, because the form works without the answer. */
async function orNothing<T>(ask: () => Promise<T | null>): Promise<T | undefined> {
  try {
    // The `await` must stay inside the `try`. If the promise were returned directly, its rejection
    // would bypass the `catch`.
    return (await ask()) ?? undefined;
  } catch (error) {
    console.error(error);
    return undefined;
  }
}
