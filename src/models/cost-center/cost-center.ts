import { type ModelObject } from '@api/model';

import { type ECostCenterType } from './cost-center.enums';

/** A department or project with a travel budget. The servers send only its id, never this record. */
export interface CostCenter extends ModelObject {
  id: string;
  type: ECostCenterType;
}
