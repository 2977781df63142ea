import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types, UUIDV1 } from '@api/model';

import { type EmailSubmit } from './email-submit';

/** An email that hasn't been sent yet. */
@Table(ModelRegistry.emailQueue, 'mail.EmailQueue')
export class EmailQueue extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  emailSubmitId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.emailSubmit) emailSubmit?: EmailSubmit | null;
  @Field({ type: Types.TEXT }) toUser!: string;
  /** The number of attempts until now. `maxSendTime` is the limit. */
  @Field({ type: Types.INTEGER }) sendTime?: number | null;
  @Field({ type: Types.INTEGER }) maxSendTime?: number | null;
  @Field({ type: Types.TEXT }) errorMsg?: string | null;

  @Create() static Create: Creates<EmailQueue>;
}
