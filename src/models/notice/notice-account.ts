import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** Whether a reader has read a notice. Without it, the notice is not among the reader's. */
@Table(ModelRegistry.noticeAccount, 'notice.NoticeAccount')
export class NoticeAccount extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /** The reader's staff id, whatever the name says. */
  @Field({ type: Types.UUID }) accountId!: string;
  @Field({ type: Types.UUID }) noticeId!: string;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isRead!: boolean;
  @Field({ type: Types.DATE }) readTime?: Date | null;

  @Create() static create: Creates<NoticeAccount>;
}
