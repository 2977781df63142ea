/*
 * Describes a record that has no entry in `entityTable`, so `ModelsService` builds no store for
 * it.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** Records how the server computed a budget. The server only sends this record inside other data. */
@Table(ModelRegistry.travelBudgetLog, 'travelbudget.travel_budget_log', 'TravelBudgetLog')
export class TravelBudgetLog extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(255) }) title?: string | null;
  /**
   * The JSONB fields are `unknown`, so code must narrow their contents before use.
   */
  @Field({ type: Types.JSONB }) query?: unknown;
  @Field({ type: Types.JSONB }) prefers?: unknown;
  @Field({ type: Types.JSONB }) originData?: unknown;
  @Field({ type: Types.JSONB }) markedData?: unknown;
  @Field({ type: Types.JSONB }) result?: unknown;
  /**
   * `type` and `status` have defaults, so unlike the fields above they aren't typed as optional.
   */
  @Field({ type: Types.INTEGER, defaultValue: 1 }) type!: number;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) status!: number;

  @Create() static create: Creates<TravelBudgetLog>;
}
