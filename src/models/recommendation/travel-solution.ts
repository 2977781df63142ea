import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A way to make an approved trip, from the first journey to the last. */
@Table(ModelRegistry.travelSolution, 'recommend.TravelSolution')
export class TravelSolution extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING }) title?: string | null;
  @Field({ type: Types.STRING }) reason?: string | null;
  /** Ids of the routes, one for each step. */
  @Field({ type: Types.ARRAY(Types.STRING), defaultValue: () => [] }) routes!: string[];
  @Field({ type: Types.BOOLEAN, defaultValue: false }) recommended!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isAdopted!: boolean;
  @Field({ type: Types.STRING }) approveId!: string;
  /** Place among the solutions of the trip. */
  @Field({ type: Types.INTEGER }) index?: number | null;

  @Create() static create: Creates<TravelSolution>;
}
