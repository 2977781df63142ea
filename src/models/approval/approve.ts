import {
  Create,
  type Creates,
  EModifyStatus,
  Field,
  ModelObject,
  ModelRegistry,
  Table,
  Types,
  UUIDV1,
} from '@api/model';

import { type Staff } from '../staff/staff';
import { type TripQuery } from '../trip/trip-query';
import { EApproveStatus } from './approval.enums';

/** A trip application, with the budget that the server computed. */
export interface ApproveData {
  query: TripQuery;
  /** A negative price means that the server found no budget. */
  budgets: { price: number | string; [key: string]: unknown }[];
}

/**
 * The applicant's record of an approval request. The server creates it when it computes the trip's budget. After the
 * approval, it becomes a trip plan. The approvers' record is a `TripApprove`.
 */
@Table(ModelRegistry.approve, 'approve.Approve')
export class Approve extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) companyId!: string;
  /** An object, or its JSON text. */
  @Field({ type: Types.JSONB }) data!: ApproveData | string;
  @Field({ type: Types.INTEGER, defaultValue: EApproveStatus.WAIT_APPROVE }) status!: EApproveStatus;
  /** The state of the `TripApprove`. May change later than `status`. */
  @Field({ type: Types.INTEGER }) tripApproveStatus?: EApproveStatus | null;
  @Field({ type: Types.INTEGER, defaultValue: EModifyStatus.NORMAL }) modifyStatus!: EModifyStatus;
  /** A staff id. */
  @Field({ type: Types.UUID }) approveUser?: string | null;
  @Field({ type: Types.JSONB }) approveUserSnapshot?: Partial<Staff> | null;
  /** Staff id of the applicant. */
  @Field({ type: Types.UUID }) submitter!: string;
  @Field({ type: Types.JSONB }) submitterSnapshot?: Partial<Staff> | null;
  @Field({ type: Types.TEXT }) cancelRemark?: string | null;
  /** Staff ids of the travellers. `staffListSnapshot` has their data from the time of the application. */
  @Field({ type: Types.JSONB, defaultValue: () => [] }) staffList!: string[];
  @Field({ type: Types.JSONB }) staffListSnapshot?: Partial<Staff>[] | null;
  @Field({ type: Types.DATE }) startAt?: Date | null;
  @Field({ type: Types.DATE }) backAt?: Date | null;
  /** Name of the departure city. Not set for a mere hotel stay. */
  @Field({ type: Types.STRING }) deptCity?: string | null;
  /** City codes in travel order, as a list or as JSON text. */
  @Field({ type: Types.JSONB }) arrivalCityCodes?: string[] | string | null;
  @Field({ type: Types.JSONB }) query?: TripQuery | string | null;
  /** Yuan. */
  @Field({ type: Types.DOUBLE }) budget?: number | null;
  @Field({ type: Types.DOUBLE }) oldBudget?: number | null;
  @Field({ type: Types.JSONB }) budgetInfo?: unknown[] | string | null;
  /** Id of the request that this request modifies. */
  @Field({ type: Types.UUID }) oldId?: string | null;

  @Create() static create: Creates<Approve>;
}
