import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/**
 * An additional value of a company, such as its id in DingTalk. The server only sends this record inside other data.
 */
@Table(ModelRegistry.companyProperty, 'company.CompanyProperty')
export class CompanyProperty extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) companyId!: string;
  @Field({ type: Types.TEXT, defaultValue: '' }) type!: string;
  @Field({ type: Types.TEXT, defaultValue: '' }) value!: string;

  @Create() static create: Creates<CompanyProperty>;
}
