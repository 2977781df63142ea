/*
 * Converts an applicant's `Approve` record into the `TripApprove` shape that approvers' records
 * have. Most fields are copied from the record or from the query inside its data, and the
 * approver's own record, if there is one, supplies the present approver and the remark.
 */
import { API } from '@api/rpc/client';
import { type Approve, type ApproveData } from '@models/approval/approve';
import { type BudgetLine, type TripApprove } from '@models/approval/trip-approve';
import { asRecord } from '@shared/as-record';

type ConvertedApprove = TripApprove & { data: ApproveData };

/**
 * Sets the amounts in `budget` and `budgetInfo` to -1, because only approvers may see them. Doesn't change `approve`,
 * which may be used elsewhere.
 */
export async function approveToTripApprove(approve: Approve): Promise<ConvertedApprove> {
  const data = asRecord<ApproveData>(approve.data);
  // Without readable data there is no query or budget to convert, so the caller gets an error and
  // the request below isn't sent.
  if (!data) throw new Error('申请单的内容无法读取');
  const { id, companyId, status, modifyStatus, oldId, oldBudget, cancelRemark, createdAt, updatedAt } = approve;
  const { staffList, staffListSnapshot, submitterSnapshot, approveUserSnapshot, deptCity, startAt, backAt } = approve;
  const { query, budgets } = data;
  // If no such record comes back, the approver named in the application is used and the remark
  // stays empty. If the call fails, so does the conversion.
  const atApprover = await API.module('tripApprove').getTripApprove({ id });
  // The return place is added after these: destinations A and B with return place C give the codes
  // A, B, C.
  const destinations = query.destinationPlacesInfo.map(({ destinationPlace }) => destinationPlace);
  return {
    ...{ id, companyId, status, modifyStatus, oldId, oldBudget, cancelRemark, createdAt, updatedAt },
    ...{ staffList, staffListSnapshot, submitterSnapshot, approveUserSnapshot, deptCity, startAt, backAt },
    data,
    query,
    accountId: approve.submitter,
    isRoundTrip: query.isRoundTrip,
    deptCityCode: query.originPlace,
    arrivalCityCodes: query.goBackPlace ? [...destinations, query.goBackPlace] : destinations,
    arrivalCityCode: query.goBackPlace,
    budget: -1,
    budgetInfo: budgets.map((line) => ({ ...line, price: -1 }) as BudgetLine),
    approveUserId: atApprover ? atApprover.approveUserId : approve.approveUser,
    approveRemark: atApprover ? atApprover.approveRemark : '',
    approvedUsers: '',
    specialApproveRemark: '',
    isSpecialApprove: false,
  };
}
