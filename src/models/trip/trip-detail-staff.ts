import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A traveller of a trip item, with that person's share of the budget and expenses. */
@Table(ModelRegistry.tripDetailStaff, 'tripPlan.TripDetailStaff')
export class TripDetailStaff extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.UUID }) tripDetailId!: string;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) budget!: number;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) expenditure!: number;

  @Create() static create: Creates<TripDetailStaff>;
}
