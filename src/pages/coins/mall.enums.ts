export enum ECardStatus {
  NEW = 0,
  /** Set by the server when the user gets the service that the card is for. */
  USED = 1,
  IN_USE = 2,
}

/** The `rkType` of items whose cards need no remark from the user. */
export const NO_REMARK = 2;
