export enum ECardStatus {
  NEW = 0,
  /** The server sets it once the service behind the card is opened. */
  USED = 1,
  IN_USE = 2,
}

/** The `rkType` of goods whose cards are used without a remark. */
export const NO_REMARK = 2;
