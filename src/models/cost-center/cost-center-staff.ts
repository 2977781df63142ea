/*
 * Links one staff member to one cost centre by their ids, and optionally to a `CostCenterSummary`,
 * without any logic of its own.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

@Table(ModelRegistry.costCenterStaff, 'costCenter.CostCenterStaff')
export class CostCenterStaff extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.UUID }) costCenterId!: string;
  @Field({ type: Types.UUID }) costCenterSummaryId?: string | null;

  @Create() static create: Creates<CostCenterStaff>;
}
