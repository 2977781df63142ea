import { type ModelObject } from '@api/model';

import { type ECostCenterType } from './cost-center.enums';

/** What travel budgets are kept under. The servers keep these records to themselves, so they have no class. */
export interface CostCenter extends ModelObject {
  id: string;
  type: ECostCenterType;
}
