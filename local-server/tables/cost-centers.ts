import { type ECostCenterType, type EWarningPersonType } from '@models/cost-center/cost-center.enums';
import { table } from '../core/database';

/**
 * The account that trips are charged to, one for each department and project. Everybody can use the root department's.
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
  /** The cost centre's own budget plus `collectionInfo`. */
  totalBudget: number;
  selfBudget: number;
  /** The amounts that other cost centres have added to this budget. */
  collectionInfo: Collected[];
  expendBudget: number;
  /** The percentage of the budget at which a warning is sent. */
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
