/*
 * Links one staff member to one department by id, so membership in two departments takes two
 * records.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types } from '@api/model';

@Table(ModelRegistry.staffDepartment, 'department.StaffDepartment')
export class StaffDepartment extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.UUID }) departmentId!: string;

  @Create() static create: Creates<StaffDepartment>;
}
