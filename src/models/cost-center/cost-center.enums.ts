/** Whose budget a cost centre holds. */
export enum ECostCenterType {
  DEPARTMENT = 0,
  PROJECT = 1,
}

/** Whom a budget warning can address. */
export enum EWarningPersonType {
  MANAGER = 1,
  PARENT_MANAGER = 2,
  FINANCE = 3,
}
