import { ECostCenterType, EWarningPersonType } from '@models/cost-center/cost-center.enums';
import { table, type Database, type Row } from '../core/database';
import { chinaTime, daysAgo, sampleId } from '../core/samples';
import { departments, type Department } from './departments';
import { projects } from './projects';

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

export const costCenters = table<CostCenter>('CostCenter', () => [
  ...departments.samples().map(({ id, name, companyId, isDefault = false }) => ({
    id: sampleId('costCenter', id!),
    createdAt: daysAgo(400),
    companyId,
    name,
    type: ECostCenterType.DEPARTMENT,
    isDefault,
    ownerId: id!,
  })),
  ...projects.samples().map(({ id, name, companyId }) => ({
    id: sampleId('costCenter', id!),
    createdAt: daysAgo(200),
    companyId,
    name,
    type: ECostCenterType.PROJECT,
    isDefault: false,
    ownerId: id!,
  })),
]);

export const costCenterDeploys = table<CostCenterDeploy>('CostCenterDeploy', () =>
  costCenters.samples().map(({ id }, at) => {
    const selfBudget = 60000 + (at % 7) * 20000;
    return {
      id: sampleId('costCenterDeploy', id!),
      costCenterId: id!,
      totalBudget: selfBudget,
      selfBudget,
      collectionInfo: [],
      expendBudget: Math.round(selfBudget * 0.13 * (at % 8)),
      warningRule: { percent: 80 },
      warningPerson: [EWarningPersonType.MANAGER, EWarningPersonType.FINANCE],
      beginDate: chinaTime(-180),
      endDate: chinaTime(185),
      isSendNotice: false,
    };
  }),
);

export function openCostCenterFor(db: Database, { id: ownerId, name, companyId }: Row<Department>): void {
  db.table(costCenters).create({ companyId, name, type: ECostCenterType.DEPARTMENT, isDefault: false, ownerId });
}

/** The cost centres to which the trips of a department or project can be charged: its own comes first. A project has no other. */
export function costCentersFor(db: Database, ownerId: string): Row<CostCenter>[] {
  const companyId = db.table(departments).get(ownerId)?.companyId;
  if (!companyId) return db.table(costCenters).find({ where: { ownerId } });
  const found = db.table(costCenters).find({ where: { companyId, $or: [{ ownerId }, { isDefault: true }] } });
  return found.sort((a, b) => Number(b.ownerId === ownerId) - Number(a.ownerId === ownerId));
}
