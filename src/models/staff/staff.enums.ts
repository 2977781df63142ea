/** Role of a staff member in the company. `OWNER` is 0: compare, never test for truth. */
export enum EStaffRole {
  OWNER = 0,
  COMMON = 1,
  ADMIN = 2,
  FINANCE = 3,
}

/** Labels of the roles; a label's place in the list is the role. */
export const EStaffRoleNames: readonly string[] = ['创建者', '员工', '管理员', '财务'];

/** Whether a staff member has joined the company yet. */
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

/** Kind of an identity document. */
export enum ECertificateType {
  ID = 1,
  PASSPORT = 2,
  /** travel permit for Hong Kong and Macau */
  HKMTP = 3,
  OTHERS = 4,
}

export enum EInvitedLinkStatus {
  FORBIDDEN = 0,
  ACTIVE = 1,
}

/** Kind of an item that can be taken off the home page. The numbers go over the wire. */
export enum DisplayItemType {
  DEFAULT = 0,
  /** A request that waits for the staff member's decision. */
  MY_APPROVES = 1,
  /** A trip with something to book. */
  WAIT_ORDER = 2,
  LATEST_TRIPS = 3,
  WAIT_INVOICE = 4,
  /** News of recommended solutions. */
  RECOMMEND_NOTIFY = 5,
}

/** The page that an item belongs to. */
export enum EDisplayPlace {
  HOME_PAGE = 0,
}

export enum EDisplayState {
  HIDDEN = 0,
  DISPLAY = 1,
}
