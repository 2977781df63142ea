import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

import { EApproveUserType } from './approval.enums';

/** The fixed approver of a staff member's trips, if applicants can't choose one. */
@Table(ModelRegistry.approveUser, 'approveUser.ApproveUser')
export class ApproveUser extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.INTEGER, defaultValue: EApproveUserType.DEFAULT }) type!: EApproveUserType;
  /** The department or project that pays for the trips. */
  @Field({ type: Types.UUID }) costCenterId!: string;
  @Field({ type: Types.UUID }) approveUserId!: string;

  @Create() static create: Creates<ApproveUser>;
}
