import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types } from '@api/model';

/** An additional value of a staff member. The server only sends this record inside other data. */
@Table(ModelRegistry.staffProperty, 'staff.StaffProperty')
export class StaffProperty extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.TEXT, defaultValue: '' }) type!: string;
  @Field({ type: Types.TEXT, defaultValue: '' }) value!: string;

  @Create() static create: Creates<StaffProperty>;
}
