import { Field, ModelObject, ModelRegistry, Table, TableIndex, Types, UUIDV1 } from '@api/model';

/** A token of a login account. */
@TableIndex(['accountId', 'type'])
@Table(ModelRegistry.token, 'auth.Token')
export class Token extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) accountId!: string;
  /** What it is for. */
  @Field({ type: Types.STRING }) type!: string;
  @Field({ type: Types.STRING }) token!: string;
  @Field({ type: Types.DATE }) expireAt?: Date | null;
  @Field({ type: Types.UUID }) userId?: string | null;
}
