export enum ENoticeType {
  SYSTEM_NOTICE = 1,
  /** News of the reader's own applications. */
  TRIP_APPROVE_NOTICE = 2,
  /** Requests that the reader is to decide on. */
  TRIP_APPLY_NOTICE = 3,
  ACTIVITY_NOTICE = 4,
  /** Requests on which the reader is copied. */
  CC_NOTICE = 5,
}

/** To whom a notice goes. */
export enum ENoticeSendType {
  ONE_ACCOUNT = 1,
  MORE_ACCOUNT = 2,
  ALL_ACCOUNT = 3,
}

/** What the categories are called in which users find their notices. Those of activities are in none. */
export const noticeTypeNames: Partial<Record<ENoticeType, string>> = {
  [ENoticeType.SYSTEM_NOTICE]: '系统通知',
  [ENoticeType.TRIP_APPROVE_NOTICE]: '我的申请',
  [ENoticeType.TRIP_APPLY_NOTICE]: '出差请示',
  [ENoticeType.CC_NOTICE]: '抄送通知',
};
