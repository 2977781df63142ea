/*
 * Holds records that each belong to one company, linked by `companyId`: texts for reasons, staff
 * who need no approval, and movements of money. The table options decide which of these the app
 * may change itself.
 */
import { type EMoneyChangeType } from '@models/company/company.enums';
import { table } from '../core/database';

export interface ReasonTemplate {
  companyId: string;
  reason: string;
  isDefault: boolean;
}

export interface PremiumRule {
  companyId: string;
  premiumReason: string;
  isDefault: boolean;
}

export const reasonTemplates = table<ReasonTemplate>('ReasonTemplate', { module: 'reasonTemplate' });

export const premiumRules = table<PremiumRule>('PremiumRule', { module: 'premiumRule' });

/** A staff member who may book without an approved trip. */
export interface NoNeedApproveUser {
  companyId: string;
  staffId: string;
  name: string;
  mobile: string;
}

/**
 * A null operation isn't offered to the app, so it can read this list but not add, edit or remove
 * anybody.
 */
export const noNeedApproveUsers = table<NoNeedApproveUser>('NoNeedApproveUser', {
  module: 'company',
  operations: { create: null, update: null, delete: null },
});

export interface MoneyChange {
  companyId: string;
  userId?: string;
  money: number;
  channel: number;
  status: number;
  type: EMoneyChangeType;
  remark: string;
}

/**
 * The app can list and add these records, but not edit or delete them afterwards.
 */
export const moneyChanges = table<MoneyChange>('MoneyChange', {
  module: 'company',
  operations: { find: 'listMoneyChange', create: 'saveMoneyChange', update: null, delete: null },
});
