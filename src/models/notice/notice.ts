import { ERR } from '@api/errors';
import { Create, type Creates, Field, ModelObject, ModelRegistry, RemoteCall, Table, Types, UUIDV1 } from '@api/model';
import { now } from '@shared/dates';

// The lint rule prevents circular imports. This import is safe, because `Staff` doesn't import notifications.
// eslint-disable-next-line @typescript-eslint/no-restricted-imports
import { Staff } from '../staff/staff';
import { type NoticeAccount } from './notice-account';
import { ENoticeSendType, ENoticeType } from './notice.enums';

/** `NoticeAccount` says who has read the notification. */
@Table(ModelRegistry.notice, 'notice.Notice')
export class Notice extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING }) title!: string;
  /** HTML, or "skipLink@" and the URI-encoded link to a page of the app. */
  @Field({ type: Types.TEXT }) content?: string | null;
  @Field({ type: Types.TEXT }) description?: string | null;
  @Field({ type: Types.STRING }) link?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: ENoticeType.SYSTEM_NOTICE }) type!: ENoticeType;
  @Field({ type: Types.INTEGER, defaultValue: ENoticeSendType.ONE_ACCOUNT }) sendType!: ENoticeSendType;
  @Field({ type: Types.STRING }) picture?: string | null;
  @Field({ type: Types.JSONB }) toUsers?: unknown;
  @Field({ type: Types.BOOLEAN, defaultValue: true }) isSend!: boolean;
  @Field({ type: Types.DATE }) sendTime?: Date | null;

  @Create() static create: Creates<Notice>;

  @RemoteCall() sendNotice!: () => Promise<unknown>;

  /** Marks the notification as read by the current staff member. Returns undefined if nothing has changed. */
  async setReadStatus(): Promise<NoticeAccount | undefined> {
    const mine = await this.getOwnState();
    if (!mine || mine.isRead) return undefined;
    mine.isRead = true;
    mine.readTime = now().toDate();
    return mine.save();
  }

  // Nothing in the app uses this yet.
  /** Removes the notification only from the current staff member's list. */
  async staffDeleteNotice(): Promise<true> {
    const mine = await this.getOwnState();
    await mine?.destroy();
    return true;
  }

  private async getOwnState(): Promise<NoticeAccount | null | undefined> {
    const staff = await Staff.getCurrent();
    // Without a staff id, the search would return the read marks of all staff members.
    if (!staff) throw ERR.NEED_LOGIN();
    const [first] = await ModelRegistry.noticeAccount.find({ where: { accountId: staff.id, noticeId: this.id } });
    return first;
  }
}
