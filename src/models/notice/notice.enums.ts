export enum ENoticeType {
  SYSTEM_NOTICE = 1,
  /** News about the user's own approval requests. */
  TRIP_APPROVE_NOTICE = 2,
  /** Approval requests on which the user must decide. */
  TRIP_APPLY_NOTICE = 3,
  ACTIVITY_NOTICE = 4,
  /** Approval requests of which the user gets a copy. */
  CC_NOTICE = 5,
}

export enum ENoticeSendType {
  ONE_ACCOUNT = 1,
  MORE_ACCOUNT = 2,
  ALL_ACCOUNT = 3,
}

/** Activity notifications have no category on the notification page. */
export const noticeTypeNames: Partial<Record<ENoticeType, string>> = {
  [ENoticeType.SYSTEM_NOTICE]: '系统通知',
  [ENoticeType.TRIP_APPROVE_NOTICE]: '我的申请',
  [ENoticeType.TRIP_APPLY_NOTICE]: '出差请示',
  [ENoticeType.CC_NOTICE]: '抄送通知',
};
