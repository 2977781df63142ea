import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

import { EApproveResult } from '../approval/approval.enums';

/** An entry in the history of a trip plan or an approval request. */
@Table(ModelRegistry.tripPlanLog, 'tripPlan.TripPlanLog')
export class TripPlanLog extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /** Id of the trip plan or the approval request. */
  @Field({ type: Types.UUID }) tripPlanId!: string;
  @Field({ type: Types.UUID }) tripDetailId?: string | null;
  /** The staff member who acted. */
  @Field({ type: Types.UUID }) userId?: string | null;
  @Field({ type: Types.STRING }) remark?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: EApproveResult.NULL }) approveStatus!: EApproveResult;

  @Create() static create: Creates<TripPlanLog>;
}
