import { ERR } from '@api/errors';
import { ECostCenterType } from '@models/cost-center/cost-center.enums';
import { type Database, type Row } from '../core/database';
import { type CostCenter, costCenters } from '../tables/cost-centers';
import { type Department, departments } from '../tables/departments';

export function openCostCenterFor(db: Database, { id: ownerId, name, companyId }: Row<Department>): void {
  db.table(costCenters).create({ companyId, name, type: ECostCenterType.DEPARTMENT, isDefault: false, ownerId });
}

/**
 * The cost centres that can pay for trips. A project has only its own. For a department, its own comes first, then the
 * company's.
 */
export function costCentersFor(db: Database, ownerId: string): Row<CostCenter>[] {
  const companyId = db.table(departments).get(ownerId)?.companyId;
  if (!companyId) return db.table(costCenters).find({ where: { ownerId } });
  const found = db.table(costCenters).find({ where: { companyId, $or: [{ ownerId }, { isDefault: true }] } });
  return found.sort((a, b) => Number(b.ownerId === ownerId) - Number(a.ownerId === ownerId));
}

export function checkParts(parts: readonly { budget: number }[]): void {
  if (parts.some(({ budget }) => !(budget >= 0))) throw ERR.BALANCE_NOT_ENOUGH();
}
