/*
 * Maps these exemptions to their server records. `name` and `mobile` are stored beside `staffId`,
 * so an entry can be shown without loading the staff member.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A staff member who may book without an approved trip. */
@Table(ModelRegistry.noNeedApproveUser, 'company.NoNeedApproveUser')
export class NoNeedApproveUser extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(50) }) name!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.UUID }) companyId!: string;
  @Field({ type: Types.STRING(50) }) mobile!: string;

  @Create() static create: Creates<NoNeedApproveUser>;
}
