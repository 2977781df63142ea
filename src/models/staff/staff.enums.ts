/** `OWNER` is 0, so compare roles with `===` and never check whether a role is truthy. */
export enum EStaffRole {
  OWNER = 0,
  COMMON = 1,
  ADMIN = 2,
  FINANCE = 3,
}

/** The index is the number of the role. */
export const EStaffRoleNames: readonly string[] = ['创建者', '员工', '管理员', '财务'];

export enum EStaffStatus {
  INVITED = 0,
  ACTIVE = 1,
}

export enum EAccountStatus {
  FORBIDDEN = -1,
  NOT_ACTIVE = 0,
  ACTIVE = 1,
  FROZEN = 2,
}

export enum ECertificateType {
  ID = 1,
  PASSPORT = 2,
  /** Travel permit for Hong Kong and Macau. */
  HKMTP = 3,
  OTHERS = 4,
}

export enum EInvitedLinkStatus {
  FORBIDDEN = 0,
  ACTIVE = 1,
}

/** An item that users can remove from the home page. The server stores these numbers. */
export enum DisplayItemType {
  DEFAULT = 0,
  /** An approval request on which the staff member must decide. */
  MY_APPROVES = 1,
  /** A trip for which something must still be booked. */
  WAIT_ORDER = 2,
  LATEST_TRIPS = 3,
  WAIT_INVOICE = 4,
  /** A message about recommended travel plans. */
  RECOMMEND_NOTIFY = 5,
}

/** The page from which an item was removed. */
export enum EDisplayPlace {
  HOME_PAGE = 0,
}

export enum EDisplayState {
  HIDDEN = 0,
  DISPLAY = 1,
}
