import { type Labels } from '@shared/labels';

/** Whether a company has no budgets, one per trip, or one per item of a trip. */
export enum ECompanyBudgetType {
  CLOSED = 0,
  TOTAL = 1,
  DETAIL = 2,
}

export enum EAllowLogin {
  FORBIDDEN = 0,
  ALLOWED = 1,
}

export enum ECompanyIndustry {
  DEFAULT = 0,
  MANUFACTURE = 1,
  ARCHITECTURE = 2,
  INFORMATION = 3,
  RETAIL = 4,
  HOTEL = 5,
  FINANCE = 6,
  REALESTATE = 7,
  EDUCATION = 8,
  CULTURE = 9,
  OTHER = 10,
}

export const ECompanyIndustryNames: Labels = {
  [ECompanyIndustry.DEFAULT]: '',
  [ECompanyIndustry.MANUFACTURE]: '制造业',
  [ECompanyIndustry.ARCHITECTURE]: '建筑业',
  [ECompanyIndustry.INFORMATION]: '信息传输、即栓剂服务和软件业',
  [ECompanyIndustry.RETAIL]: '批发和零售业',
  [ECompanyIndustry.HOTEL]: '住宿、餐饮业',
  [ECompanyIndustry.FINANCE]: '金融、保险业',
  [ECompanyIndustry.REALESTATE]: '房地产业',
  [ECompanyIndustry.EDUCATION]: '教育',
  [ECompanyIndustry.CULTURE]: '文化、体育、娱乐业',
  [ECompanyIndustry.OTHER]: '其他',
};

export enum EDepartmentStatus {
  NORMAL = 1,
  LOGOFF = 2,
}

export enum ESupplierType {
  /** A supplier that belongs to one company. */
  COMPANY_CUSTOM = 1,
  /** A public supplier whose orders the app can import. `SYSTEM_CAN_NOT_IMPORT` is a public supplier too. */
  SYSTEM_CAN_IMPORT = 2,
  SYSTEM_CAN_NOT_IMPORT = 3,
}

/** The trips to which an approval rule applies. */
export enum ECompanyRuleType {
  DEFAULT = 0,
  DEPARTMENT = 1,
  PROJECT = 2,
}

export enum EMoneyChangeType {
  CONSUME = -1,
  FROZEN = 0,
  INCOME = 1,
}

/** The external contact's relation to the company. */
export enum ELinkmanType {
  客户 = 1,
  供应商 = 2,
  合作伙伴 = 3,
  其他 = 4,
}

/** The values of `type` in a `CompanyProperty`. */
export const CPropertyType = {
  LDAP: 'ldapProperty',
  DD_ID: 'ddCompanyId',
  DD_PERMANENT_CODE: 'ddPermanentCode',
  DD_AGENT_ID: 'ddAgentId',
  WECHAT_CORPID: 'wechatCorpId',
  WECHAT_SECRET: 'wechatSecret',
  WECHAT_AGENTID: 'wechatAgentId',
  WANGXIN_ID: 'wangxCompanyId',
  WECHAT_PERMAENTCODE: 'wechatPermanentCode',
  WECHAT_CONTACTSECRET: 'contactsSecret',
  WECHAT_APPLYSECRET: 'applySecret',
  WECHAT_APPLYAGENTID: 'applyAgentId',
} as const;
