/*
 * Keeps the budget of a cost centre for one period. The total consists of the centre's own part,
 * `selfBudget`, and the parts that other cost centres have given, `collectionInfo`. Methods that
 * alter either part go through `change`, which checks the parts and stores the new total with
 * them, so the total must not be updated separately. The money already spent, `expendBudget`, is
 * counted apart from this and doesn't affect the total.
 */
import { EWarningPersonType } from '@models/cost-center/cost-center.enums';
import { EStaffRole } from '@models/staff/staff.enums';
import { type Context } from '../access/context';
import { type Row } from '../core/database';
import { changing, type Methods } from '../access/operations';
import { checkParts } from '../rules/cost-centers';
import { counted } from '../rules/trips/plans';
import { type Collected, type CostCenterDeploy, costCenterDeploys, costCenters } from '../tables/cost-centers';
import { departments } from '../tables/departments';
import { projects } from '../tables/projects';
import { staffs } from '../tables/staffs';
import { tripPlans } from '../tables/trips/plans';

export default {
  setBudgetCollectionInfo: changing((context, deploy, collectionInfo: Collected[]) =>
    change(context, deploy, { collectionInfo }),
  ),

  // Adds up only what other cost centres gave, without the centre's own part.
  getCollectedBudget: (_, { collectionInfo }) => sum(collectionInfo),

  addExpendBudget: changing(({ db }, { id, expendBudget }, { budget }: { budget: number }) =>
    db.table(costCenterDeploys).update(id, { expendBudget: expendBudget + budget }),
  ),

  resetSelfBudget: changing((context, deploy, { budget }: { budget: number }) =>
    change(context, deploy, { selfBudget: budget }),
  ),

  addSelfBudget: changing((context, deploy, { budget }: { budget: number }) =>
    change(context, deploy, { selfBudget: deploy.selfBudget + budget }),
  ),

  reduceSelfBudget: changing((context, deploy, { budget }: { budget: number }) =>
    change(context, deploy, { selfBudget: deploy.selfBudget - budget }),
  ),

  /** Takes away part of the amount that another cost centre has added to the budget. */
  reduceCollectedBudget: changing((context, deploy, { costCenterId, budget }: Collected) =>
    change(context, deploy, {
      collectionInfo: deploy.collectionInfo.map((each) =>
        each.costCenterId === costCenterId ? { ...each, budget: each.budget - budget } : each,
      ),
    }),
  ),

  getMonthlyBudget(_, { totalBudget, beginDate, endDate }) {
    // A month counts as 30.4 days, and the number of months is rounded: 365 days give 12.007, so
    // 12. A period of 10 days would round to 0, so the minimum of 1 prevents a division by zero.
    const months = Math.max(1, Math.round((endDate.getTime() - beginDate.getTime()) / (30.4 * 24 * 60 * 60 * 1000)));
    // Rounded to two decimals: 1000 over 12 months gives 83.33.
    return Math.round((totalBudget / months) * 100) / 100;
  },

  /** Whether the app must send a budget warning when `budget` more is spent. */
  checkoutBudgetNotice: (_, deploy, { budget = 0 }: { budget?: number }) =>
    (deploy.expendBudget + budget) * 100 >= deploy.totalBudget * deploy.warningRule.percent,

  /** The total budget of the trips that the cost centre pays in this period. */
  getPlanBudget({ db }, { costCenterId, beginDate, endDate }, { where }: { where?: object } = {}) {
    // A trip belongs to the period in which it starts, even if it ends later. Both limits are
    // included.
    const inPeriod = { newCostCenterId: costCenterId, startAt: { $gte: beginDate, $lte: endDate } };
    // With `$and`, the caller's conditions can narrow the selection but can't replace the cost
    // centre or the period.
    return sum(db.table(tripPlans).find({ where: { $and: [where ?? {}, inPeriod, counted] } }));
  },

  /** The staff members to warn when the budget is nearly used up. */
  getWarningPerson({ db }, { costCenterId, warningPerson }) {
    const { companyId, ownerId } = db.table(costCenters).need(costCenterId);
    // `ownerId` can be the id of a department or of a project, so both tables are tried.
    const owner = db.table(departments).get(ownerId) ?? db.table(projects).get(ownerId);
    // Only an owner that is a department can lead to a parent department.
    const parent = db.table(departments).get(db.table(departments).get(ownerId)?.parentId);
    const finance = db.table(staffs).find({ where: { companyId, roleId: EStaffRole.FINANCE } });
    const ids = {
      [EWarningPersonType.MANAGER]: [owner?.managerId],
      [EWarningPersonType.PARENT_MANAGER]: [parent?.managerId],
      [EWarningPersonType.FINANCE]: finance.map(({ id }) => id),
    };
    // The set makes sure that someone with two roles, such as manager and finance, is warned once.
    // The order follows `warningPerson`.
    const wanted = new Set(warningPerson.flatMap((kind) => ids[kind]));
    // An id for which no staff member is found becomes an empty array, which `flatMap` drops.
    return [...wanted].flatMap((id) => db.table(staffs).get(id) ?? []);
  },
} satisfies Methods<CostCenterDeploy>;

/**
 * Works for collected parts and for trips alike, since both have a `budget`. An empty list gives
 * 0.
 */
const sum = (parts: readonly { budget: number }[]) => parts.reduce((total, { budget }) => total + budget, 0);

/**
 * `changes` holds only the part that is new, and the other part comes from `deploy`. With an own
 * budget of 1000 and 500 collected, reducing the collected part by 200 stores a total of 1000 +
 * 300 = 1300.
 */
function change(
  { db }: Context,
  deploy: Row<CostCenterDeploy>,
  changes: Partial<Pick<CostCenterDeploy, 'selfBudget' | 'collectionInfo'>>,
) {
  const { selfBudget, collectionInfo } = { ...deploy, ...changes };
  // Must run before the update, so that refused parts leave the stored budget as it was.
  checkParts([{ budget: selfBudget }, ...collectionInfo]);
  return db.table(costCenterDeploys).update(deploy.id, { ...changes, totalBudget: selfBudget + sum(collectionInfo) });
}
