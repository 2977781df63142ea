import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** An additional value of a department. The server only sends this record inside other data. */
@Table(ModelRegistry.departmentProperty, 'department.DepartmentProperty')
export class DepartmentProperty extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) departmentId!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) type!: string;
  @Field({ type: Types.TEXT, defaultValue: '' }) value!: string;

  @Create() static create: Creates<DepartmentProperty>;
}
