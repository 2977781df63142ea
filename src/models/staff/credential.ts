import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types } from '@api/model';

import { type Staff } from './staff';

/** An identity paper of a staff member. */
@Table(ModelRegistry.credential, 'staff.Credential')
export class Credential extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) type!: number;
  @Field({ type: Types.STRING(50) }) idNo?: string | null;
  @Field({ type: Types.DATE }) birthday?: Date | null;
  /** End of the validity; the spelling is the stored one. */
  @Field({ type: Types.DATE }) validData?: Date | null;
  ownerId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) owner?: Staff | null;

  @Create() static create: Creates<Credential>;
}
