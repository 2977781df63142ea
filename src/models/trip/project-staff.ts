/*
 * Assigns staff to projects. A record pairs one staff id with one project id, so a person in two
 * projects needs two records.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

@Table(ModelRegistry.projectStaff, 'tripPlan.ProjectStaff')
export class ProjectStaff extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.UUID }) projectId!: string;

  @Create() static create: Creates<ProjectStaff>;
}
