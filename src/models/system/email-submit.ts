/*
 * Describes one email with its recipient, sender, subject, body and attachment. `EmailQueue`
 * refers to this record through `emailSubmit` and keeps the number of attempts and the error text
 * itself.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** An email that the servers were asked to send. */
@Table(ModelRegistry.emailSubmit, 'mail.EmailSubmit')
export class EmailSubmit extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.TEXT }) toUser!: string;
  @Field({ type: Types.TEXT }) fromUser?: string | null;
  @Field({ type: Types.TEXT }) subject!: string;
  @Field({ type: Types.TEXT }) content!: string;
  /**
   * Tells how to read `content`: as HTML, unless the creator of the record sets this to false.
   */
  @Field({ type: Types.BOOLEAN, defaultValue: true }) isHtml!: boolean;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) status!: number;
  @Field({ type: Types.JSONB }) attachment?: unknown;

  @Create() static Create: Creates<EmailSubmit>;
}
