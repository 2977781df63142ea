import { type ENoticeSendType, type ENoticeType } from '@models/notice/notice.enums';
import { table } from '../core/database';

export interface Notice {
  type: ENoticeType;
  sendType?: ENoticeSendType;
  title: string;
  /** Short form for lists, as HTML. */
  description?: string;
  /** HTML, or a link to a page of the app. */
  content: string;
  /** Staff ids of those whom it goes to when it is sent, unless it is for all. */
  toUsers?: string[];
  isSend?: boolean;
  sendTime?: Date;
}

/** Whether somebody has read a notice. */
export interface NoticeAccount {
  /** The reader's staff id. */
  accountId: string;
  noticeId: string;
  isRead: boolean;
  readTime?: Date;
}

export const notices = table<Notice>('Notice', { module: 'notice' });

/** Whoever is on the list may read the notice, so nobody puts themselves there. */
export const noticeAccounts = table<NoticeAccount>('NoticeAccount', { module: 'notice', operations: { create: null } });
