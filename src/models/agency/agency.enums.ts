/**
 * Numbers for an agency's status, initially `UN_ACTIVE`, and for its logged operations.
 */
export enum EAgencyStatus {
  UN_ACTIVE = 0,
  ACTIVE = 1,
}

export enum EAgencyOperateType {
  ADD_COMPANY_COIN = 1,
  ADD_STAFF_COIN = 2,
}
