import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types } from '@api/model';

import { type Staff } from './staff';

/** An identity document. */
@Table(ModelRegistry.credential, 'staff.Credential')
export class Credential extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) type!: number;
  @Field({ type: Types.STRING(50) }) idNo?: string | null;
  @Field({ type: Types.DATE }) birthday?: Date | null;
  /** The last day on which the document is valid. The misspelled name is the server's. */
  @Field({ type: Types.DATE }) validData?: Date | null;
  ownerId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) owner?: Staff | null;

  @Create() static create: Creates<Credential>;
}
