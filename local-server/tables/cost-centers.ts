import { type ECostCenterType, type EWarningPersonType } from '@models/cost-center/cost-center.enums';
import { table } from '../core/database';

/**
 * Trips are charged to a cost centre. Each department has one, and a project can have one. All staff can use the root
 * department's cost centre.
 */
export interface CostCenter {
  companyId: string;
  name: string;
  type: ECostCenterType;
  isDefault: boolean;
  /** The id of the department or project. */
  ownerId: string | null;
}

/** The budget of a cost centre for a period, in yuan. */
export interface CostCenterDeploy {
  costCenterId: string;
  /** `selfBudget` plus `collectionInfo`. */
  totalBudget: number;
  selfBudget: number;
  /** Amounts that other cost centres have added to this budget. */
  collectionInfo: Collected[];
  expendBudget: number;
  /** When this percentage of the budget is spent, the people in `warningPerson` get a warning. */
  warningRule: { percent: number };
  warningPerson: EWarningPersonType[];
  beginDate: Date;
  endDate: Date;
  isSendNotice: boolean;
}

export interface Collected {
  costCenterId: string;
  budget: number;
}

export const costCenters = table<CostCenter>('CostCenter');

export const costCenterDeploys = table<CostCenterDeploy>('CostCenterDeploy');
