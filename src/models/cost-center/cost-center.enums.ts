export enum ECostCenterType {
  DEPARTMENT = 0,
  PROJECT = 1,
}

/** The recipients of a budget warning. */
export enum EWarningPersonType {
  MANAGER = 1,
  PARENT_MANAGER = 2,
  FINANCE = 3,
}
