/*
 * Links a staff member to a company in the `permission.Whitelist` record. New entries are made
 * with the static `Create`, spelled with a capital C.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A staff member on the company's permission list. */
@Table(ModelRegistry.whitelist, 'permission.Whitelist')
export class Whitelist extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.UUID }) companyId!: string;

  @Create() static Create: Creates<Whitelist>;
}
