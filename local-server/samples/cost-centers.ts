/*
 * Derives one cost center from each sample department and project, then one budget for each cost
 * center. The ids are built from the owner's id, so the three levels stay linked.
 */
import { ECostCenterType, EWarningPersonType } from '@models/cost-center/cost-center.enums';
import { samplesOf } from '../core/database';
import { chinaTime, daysAgo, sampleId } from '../core/samples';
import { costCenterDeploys, costCenters } from '../tables/cost-centers';
import { departmentSamples } from './departments';
import { projectSamples } from './projects';

/**
 * `ownerId` points back to the department or project. Only departments can be a default.
 */
export const costCenterSamples = samplesOf(costCenters, () => [
  ...departmentSamples.records().map(({ id, name, companyId, isDefault = false }) => ({
    id: sampleId('costCenter', id!),
    createdAt: daysAgo(400),
    companyId,
    name,
    type: ECostCenterType.DEPARTMENT,
    isDefault,
    ownerId: id!,
  })),
  ...projectSamples.records().map(({ id, name, companyId }) => ({
    id: sampleId('costCenter', id!),
    createdAt: daysAgo(200),
    companyId,
    name,
    type: ECostCenterType.PROJECT,
    isDefault: false,
    ownerId: id!,
  })),
]);

export const costCenterDeploySamples = samplesOf(costCenterDeploys, () =>
  costCenterSamples.records().map(({ id }, at) => {
    // Budgets run from 60000 to 180000, and spending from 0 to 91 percent of them. Entry 3 has
    // 120000 and has spent 46800; entry 7 has spent 54600 of 60000, which is above the 80 percent
    // warning.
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
