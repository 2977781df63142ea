import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A staff member's travel policy for the trips of one project. */
@Table(ModelRegistry.projectStaffTravelPolicy, 'tripPlan.ProjectTravelPolicy')
export class ProjectTravelPolicy extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.UUID }) projectId!: string;
  @Field({ type: Types.UUID }) travelPolicyId!: string;

  @Create() static create: Creates<ProjectTravelPolicy>;
}
