/*
 * Manages a project's members, status and budget, and reports on its trips. Memberships are
 * records of their own in `projectStaffs`, while the budget and the money collected for it are
 * stored in the project itself. Both budget setters call `checkParts` before they store anything.
 * Planned and spent sums are calculated from the trips on each call, so they need no update when a
 * trip changes.
 */
import { ENoticeType } from '@models/notice/notice.enums';
import { EProjectStatus } from '@models/trip/trip.enums';
import { changing, type Methods } from '../access/operations';
import { type Query } from '../core/query';
import { checkParts } from '../rules/cost-centers';
import { notify } from '../rules/notices';
import { counted } from '../rules/trips/plans';
import { type Project, projects, projectStaffs } from '../tables/projects';
import { staffs } from '../tables/staffs';
import { tripPlans } from '../tables/trips/plans';

export default {
  // `projectId` comes last, so a query can't ask for another project's trips.
  getTripPlans: ({ db }, { id: projectId }, query: Query = {}) =>
    db.table(tripPlans).page({ ...query, where: { ...query.where, projectId } }),

  /** The project's trips for which invoices were submitted. */
  getAuditSheets: ({ db }, { id: projectId }, query: Query = {}) =>
    db.table(tripPlans).page({ ...query, where: { ...query.where, projectId, isCommit: true } }),

  getStaffs({ db }, { id: projectId }) {
    // Memberships hold only ids, so the staff records are fetched in a second step.
    const members = db.table(projectStaffs).find({ where: { projectId } });
    return db.table(staffs).page({ where: { id: members.map(({ staffId }) => staffId) } });
  },

  addStaff: changing(({ db }, { id: projectId }, { staffId }: { staffId: string }) => {
    const membership = { projectId, staffId };
    // Adding a member again returns the existing membership, so nobody is listed twice.
    return db.table(projectStaffs).first(membership) ?? db.table(projectStaffs).create(membership);
  }),

  removeStaff: changing(({ db }, { id: projectId }, { staffId }: { staffId: string }) => {
    // Removing someone who isn't a member changes nothing and still returns true.
    const found = db.table(projectStaffs).first({ projectId, staffId });
    if (found) db.table(projectStaffs).delete(found.id);
    return true;
  }),

  startProject: changing(({ db }, { id }) => db.table(projects).update(id, { status: EProjectStatus.START })),
  stopProject: changing(({ db }, { id }) => db.table(projects).update(id, { status: EProjectStatus.STOP })),

  // The app treats a project as a cost centre. `collected` is the money that other cost centres have added to its
  // budget.

  getCostCenter: (_, { id, name, budget = 0, collected = [] }) => ({ id, name, budget, collectionInfo: collected }),

  updateCostCenterBudget: changing(({ db }, { id }, part: { budget: number }) => {
    // `checkParts` expects a list, so the single amount is wrapped in one. A negative budget is
    // refused here, before the update.
    checkParts([part]);
    return db.table(projects).update(id, { budget: part.budget });
  }),

  setBudgetCollectionInfo: changing(({ db }, { id }, collected: { budget: number }[]) => {
    // The new list replaces the old one completely, so it must also contain the parts that stay
    // the same.
    checkParts(collected);
    return db.table(projects).update(id, { collected });
  }),

  // A project that has never collected anything has no list, and the sum is then 0.
  getCollectedBudget: (_, { collected = [] }) => collected.reduce((sum, { budget }) => sum + budget, 0),

  // Adds up the planned budgets of the trips that `counted` selects, and not what they really
  // cost.
  getPlanBudget: ({ db }, { id: projectId }) =>
    db
      .table(tripPlans)
      .find({ where: { projectId, ...counted } })
      .reduce((sum, { budget }) => sum + budget, 0),

  /** The person who requests the report gets it as a notification. */
  sendReport({ db, staff }, { id: projectId, name }) {
    // Selects the same trips as `getPlanBudget`, but the report adds up their actual expenditure.
    // Without trips, it states 0 for both numbers.
    const plans = db.table(tripPlans).find({ where: { projectId, ...counted } });
    const spent = plans.reduce((sum, { expenditure }) => sum + expenditure, 0);
    notify(db, [staff.id], {
      type: ENoticeType.SYSTEM_NOTICE,
      title: `${name}差旅报告`,
      content: `<p>共 ${plans.length} 次出差，花费 ${spent} 元。</p>`,
    });
    return true;
  },
} satisfies Methods<Project>;
