import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/**
 * Whether a staff member has read a notification. Without this record, the person's list doesn't show the notification.
 */
@Table(ModelRegistry.noticeAccount, 'notice.NoticeAccount')
export class NoticeAccount extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /** A staff id, not an account id. */
  @Field({ type: Types.UUID }) accountId!: string;
  @Field({ type: Types.UUID }) noticeId!: string;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isRead!: boolean;
  @Field({ type: Types.DATE }) readTime?: Date | null;

  @Create() static create: Creates<NoticeAccount>;
}
