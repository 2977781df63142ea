import { type ENoticeSendType, type ENoticeType } from '@models/notice/notice.enums';
import { table } from '../core/database';

export interface Notice {
  type: ENoticeType;
  sendType?: ENoticeSendType;
  title: string;
  /** A short text for lists, as HTML. */
  description?: string;
  /** HTML, or a link to a page of the app. */
  content: string;
  /** The readers' staff ids. Ignored for a notice to everybody. */
  toUsers?: string[];
  isSend?: boolean;
  sendTime?: Date;
}

export interface NoticeAccount {
  /** The reader's staff id. */
  accountId: string;
  noticeId: string;
  isRead: boolean;
  readTime?: Date;
}

export const notices = table<Notice>('Notice', { module: 'notice' });

/** People in this table may read the notice, so the app must not create these records. */
export const noticeAccounts = table<NoticeAccount>('NoticeAccount', { module: 'notice', operations: { create: null } });
