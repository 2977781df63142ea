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

/** What a traveller applied for, with the budget that the travel policy gives for it. */
export interface ApproveData {
  query: TripQuery;
  /** A negative price says that there is no budget for the item. */
  budgets: { price: number | string; [key: string]: unknown }[];
}

/**
 * An approval request as the applicant has it. The server makes it when the budget of a trip is asked for; once
 * approved it becomes a trip plan. The approver's record of the same request is `TripApprove`.
 */
@Table(ModelRegistry.approve, 'approve.Approve')
export class Approve extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) companyId!: string;
  /** A record or its JSON text. */
  @Field({ type: Types.JSONB }) data!: ApproveData | string;
  @Field({ type: Types.INTEGER, defaultValue: EApproveStatus.WAIT_APPROVE }) status!: EApproveStatus;
  /** What the approvers made of it, which can lag behind `status`. */
  @Field({ type: Types.INTEGER }) tripApproveStatus?: EApproveStatus | null;
  @Field({ type: Types.INTEGER, defaultValue: EModifyStatus.NORMAL }) modifyStatus!: EModifyStatus;
  /** Staff id of the approver. */
  @Field({ type: Types.UUID }) approveUser?: string | null;
  @Field({ type: Types.JSONB }) approveUserSnapshot?: Partial<Staff> | null;
  /** Staff id of the applicant. */
  @Field({ type: Types.UUID }) submitter!: string;
  @Field({ type: Types.JSONB }) submitterSnapshot?: Partial<Staff> | null;
  @Field({ type: Types.TEXT }) cancelRemark?: string | null;
  /** Staff ids of the travellers, and the travellers as they were. */
  @Field({ type: Types.JSONB, defaultValue: () => [] }) staffList!: string[];
  @Field({ type: Types.JSONB }) staffListSnapshot?: Partial<Staff>[] | null;
  @Field({ type: Types.DATE }) startAt?: Date | null;
  @Field({ type: Types.DATE }) backAt?: Date | null;
  /** Name of the city of departure; none for a hotel alone. */
  @Field({ type: Types.STRING }) deptCity?: string | null;
  /** City codes in travel order: a list or its JSON text. */
  @Field({ type: Types.JSONB }) arrivalCityCodes?: string[] | string | null;
  @Field({ type: Types.JSONB }) query?: TripQuery | string | null;
  /** Yuan. */
  @Field({ type: Types.DOUBLE }) budget?: number | null;
  @Field({ type: Types.DOUBLE }) oldBudget?: number | null;
  @Field({ type: Types.JSONB }) budgetInfo?: unknown[] | string | null;
  /** The request that this one modifies. */
  @Field({ type: Types.UUID }) oldId?: string | null;

  @Create() static create: Creates<Approve>;
}
