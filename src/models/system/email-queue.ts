import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types, UUIDV1 } from '@api/model';

import { type EmailSubmit } from './email-submit';

/** A mail that waits to be sent. */
@Table(ModelRegistry.emailQueue, 'mail.EmailQueue')
export class EmailQueue extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  emailSubmitId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.emailSubmit) emailSubmit?: EmailSubmit | null;
  @Field({ type: Types.TEXT }) toUser!: string;
  /** Attempts so far, and how many there may be. */
  @Field({ type: Types.INTEGER }) sendTime?: number | null;
  @Field({ type: Types.INTEGER }) maxSendTime?: number | null;
  /** Of the last attempt. */
  @Field({ type: Types.TEXT }) errorMsg?: string | null;

  @Create() static Create: Creates<EmailQueue>;
}
