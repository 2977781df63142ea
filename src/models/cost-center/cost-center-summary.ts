import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A group of cost centres. A company's groups form a tree. */
@Table(ModelRegistry.costCenterSummary, 'costCenter.CostCenterSummary')
export class CostCenterSummary extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(50) }) name!: string;
  @Field({ type: Types.JSONB, defaultValue: () => [] }) childrenIds!: string[];
  @Field({ type: Types.UUID }) companyId!: string;
  @Field({ type: Types.INTEGER }) type?: number | null;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isDefault!: boolean;
  /** Not set on the root. */
  @Field({ type: Types.UUID }) parentId?: string | null;

  @Create() static create: Creates<CostCenterSummary>;
}
