import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types } from '@api/model';

import { type Staff } from './staff';
import { EInvitedLinkStatus } from './staff.enums';

/** A link through which colleagues can join the company. */
@Table(ModelRegistry.invitedLink, 'staff.InvitedLink')
export class InvitedLink extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  staffId!: string;
  /** The staff member who invites. */
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) staff?: Staff | null;
  @Field({ type: Types.DATE }) expiresTime!: Date;
  @Field({ type: Types.INTEGER, defaultValue: EInvitedLinkStatus.ACTIVE }) status!: EInvitedLinkStatus;
  /** The web address that the staff member shares. */
  @Field({ type: Types.STRING, defaultValue: '' }) goInvitedLink!: string;
  @Field({ type: Types.STRING }) linkToken?: string | null;

  @Create() static create: Creates<InvitedLink>;
}
