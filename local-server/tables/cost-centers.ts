import { type ECostCenterType, type EWarningPersonType } from '@models/cost-center/cost-center.enums';
import { table } from '../core/database';

/** What travel is charged to: one for each department and project. That of the root department is everybody's. */
export interface CostCenter {
  companyId: string;
  name: string;
  type: ECostCenterType;
  isDefault: boolean;
  /** The department or project. */
  ownerId: string | null;
}

/** The budget of a cost centre for a period, in yuan. */
export interface CostCenterDeploy {
  costCenterId: string;
  /** The cost centre's own budget with what it got from others. */
  totalBudget: number;
  selfBudget: number;
  /** What it got from other cost centres. */
  collectionInfo: Collected[];
  expendBudget: number;
  /** A warning is due once so much of the budget is spent. */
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
