/*
 * Describes the `auth.Token` record: a token string that belongs to an account and has a type,
 * with an optional expiry time and user id.
 */
import { Field, ModelObject, ModelRegistry, Table, TableIndex, Types, UUIDV1 } from '@api/model';

@TableIndex(['accountId', 'type'])
@Table(ModelRegistry.token, 'auth.Token')
export class Token extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) accountId!: string;
  /** The purpose of the token. */
  @Field({ type: Types.STRING }) type!: string;
  @Field({ type: Types.STRING }) token!: string;
  /**
   * Can be null or undefined, so check it before comparing dates.
   */
  @Field({ type: Types.DATE }) expireAt?: Date | null;
  @Field({ type: Types.UUID }) userId?: string | null;
}
