/*
 * Answers questions about a department's staff, the departments below it and its links to cost
 * centres and the approval system. Methods with `All` in their names include the departments
 * below, and the other staff methods cover only the department itself. Both kinds rely on
 * `membersOf` for staff ids, so lists and counts agree with each other.
 */
import { EApproveChannel } from '@models/approval/approval.enums';
import { changing, type Methods } from '../access/operations';
import { type Database, type Row } from '../core/database';
import { type Order, type Query } from '../core/query';
import { departmentsBelow, membersOf } from '../rules/departments';
import { undecided } from '../rules/trips/requests';
import { companies } from '../tables/companies';
import { costCenters } from '../tables/cost-centers';
import { type Department, departments } from '../tables/departments';
import { staffs } from '../tables/staffs';
import { tripApproves } from '../tables/trips/requests';

/** Queries can name these sort orders. */
const orders: Record<string, Order> = {
  createdAt: ['createdAt', 'desc'],
  nameAsc: ['name', 'asc'],
  nameDesc: ['name', 'desc'],
  role: ['roleId', 'asc'],
  travelPolicy: ['travelPolicyId', 'asc'],
};

export default {
  // `order` can be a name from `orders`, another string, which is passed on unchanged, or a
  // complete order. The member ids come after the caller's `where`, so a filter on `id` can't
  // reach staff of other departments.
  getStaffs({ db }, department, { where, order = 'createdAt', ...query }: Query = {}) {
    return db.table(staffs).page({
      ...query,
      where: { ...where, id: membersOf(db, department) },
      order: typeof order === 'string' ? (orders[order] ?? order) : order,
    });
  },

  getStaffNum: ({ db }, department) => membersOf(db, department).length,

  getAllStaffs: ({ db }, department) => db.table(staffs).page({ where: { id: allMembersOf(db, department) } }),

  getAllStaffNum: ({ db }, department) => allMembersOf(db, department).length,

  getChildDepartments: ({ db }, { id: parentId }) => db.table(departments).find({ where: { parentId } }),

  getAllChildren: ({ db }, { id }) => departmentsBelow(db, id),

  deleteDepartFromCostCenter: changing(({ db }, { id: ownerId }, costCenterId: string) => {
    // The cost centre is released only if this department owns it. Otherwise nothing changes, and
    // the result is still true.
    if (db.table(costCenters).first({ id: costCenterId, ownerId })) {
      db.table(costCenters).update(costCenterId, { ownerId: null });
    }
    return true;
  }),

  getOaType: ({ db }, { companyId }) => db.table(companies).need(companyId).oa ?? EApproveChannel.VX,

  getOaDeptIdProperty: ({ db }, { id: departmentId }) => db.named('DepartmentProperty').first({ departmentId }) ?? null,

  deleteDepartmentProperty: changing(({ db }, { id: departmentId }) => {
    const store = db.named('DepartmentProperty');
    // Removes all properties of the department, however many there are. Having none isn't an
    // error.
    for (const { id } of store.find({ where: { departmentId } })) store.delete(id);
    return true;
  }),

  // Counts the undecided requests whose `accountId` is the staff id of a member. Members of the
  // departments below aren't included.
  getWaitApproveTripNumber: ({ db }, department) =>
    db.table(tripApproves).count({ ...undecided(), accountId: membersOf(db, department) }),
} satisfies Methods<Department>;

/**
 * `departmentsBelow` doesn't have to contain the department itself, as it's put in front here. The
 * set counts a person once who belongs to several of these departments.
 */
function allMembersOf(db: Database, department: Row<Department>): string[] {
  return [...new Set([department, ...departmentsBelow(db, department.id)].flatMap((each) => membersOf(db, each)))];
}
