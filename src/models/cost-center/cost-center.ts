import { type ModelObject } from '@api/model';

import { type ECostCenterType } from './cost-center.enums';

/** A department or project with a travel budget. The servers don't send this record, so there is no class. */
export interface CostCenter extends ModelObject {
  id: string;
  type: ECostCenterType;
}
