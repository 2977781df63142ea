import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types } from '@api/model';

/** A short link. */
@Table(ModelRegistry.url, 'shorturl.Url')
export class Url extends ModelObject {
  /** The code in the short address. */
  @Field({ type: Types.STRING }) id!: string;
  @Field({ type: Types.TEXT }) url!: string;

  @Create() static Create: Creates<Url>;
}
