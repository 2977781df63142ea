/** The kinds of records that get running numbers. */
export enum ESeedType {
  COMPANY = 1,
  APPROVE = 2,
  TRIP_APPROVE = 3,
  TRIP_PLAN = 4,
}

export enum EOfflineStatus {
  FAIL = 0,
  SUCCESS = 1,
}
