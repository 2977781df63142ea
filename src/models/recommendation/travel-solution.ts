import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A recommended travel plan for an approved trip. */
@Table(ModelRegistry.travelSolution, 'recommend.TravelSolution')
export class TravelSolution extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING }) title?: string | null;
  @Field({ type: Types.STRING }) reason?: string | null;
  /** Ids of the `TravelRoute`s, one for each step. */
  @Field({ type: Types.ARRAY(Types.STRING), defaultValue: () => [] }) routes!: string[];
  @Field({ type: Types.BOOLEAN, defaultValue: false }) recommended!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isAdopted!: boolean;
  @Field({ type: Types.STRING }) approveId!: string;
  /** Position among the trip's recommended travel plans. */
  @Field({ type: Types.INTEGER }) index?: number | null;

  @Create() static create: Creates<TravelSolution>;
}
