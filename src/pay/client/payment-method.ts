export enum EPaymentMethod {
  CREDIT_ACCOUNT = 'CREDIT_ACCOUNT',
  ALIPAY = 'ALIPAY',
  WECHAT = 'WECHAT',
  CORP_FINANCE = 'CORP_FINANCE',
  /** The company's coins, or in `personalAccounts` the user's coins. `STAFF_CFCOIN` is never used. */
  CORP_CFCOIN = 'CORP_CFCOIN',
  STAFF_FINANCE = 'STAFF_FINANCE',
  STAFF_CFCOIN = 'STAFF_CFCOIN',
  PARTNER_FINANCE = 'PARTNER_FINANCE',
  PARTNER_CREDIT_ACCOUNT = 'PARTNER_CREDIT_ACCOUNT',
}

/** Only a company's accounts have a text. */
export const EPaymentMethodText: Readonly<Partial<Record<EPaymentMethod, string>>> = {
  [EPaymentMethod.CORP_FINANCE]: '资金账户',
  [EPaymentMethod.CORP_CFCOIN]: '福利账户',
  [EPaymentMethod.CREDIT_ACCOUNT]: '信用账户',
};
