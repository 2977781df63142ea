export enum ECardStatus {
  NEW = 0,
  /** Set by the server when the user has received what the voucher is for. */
  USED = 1,
  IN_USE = 2,
}

/** The `rkType` of items whose vouchers need no remark from the user. */
export const NO_REMARK = 2;
