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
