import { EApproveChannel } from '@models/approval/approval.enums';
import { type Context } from '../access/context';
import { changing, type Methods } from '../access/operations';
import { type Order, type Query } from '../core/query';
import { departmentsBelow } from '../rules/departments';
import { undecided } from '../rules/trips/requests';
import { companies } from '../tables/companies';
import { costCenters } from '../tables/cost-centers';
import { type Department, departments, staffDepartments } from '../tables/departments';
import { staffs } from '../tables/staffs';
import { tripApproves } from '../tables/trips/requests';

/** Orders that have a name of their own. */
const orders: Record<string, Order> = {
  createdAt: ['createdAt', 'desc'],
  nameAsc: ['name', 'asc'],
  nameDesc: ['name', 'desc'],
  role: ['roleId', 'asc'],
  travelPolicy: ['travelPolicyId', 'asc'],
};

export default {
  getStaffs(context, { id }, { where, order = 'createdAt', ...query }: Query = {}) {
    return context.db.table(staffs).page({
      ...query,
      where: { ...where, id: memberIds(context, id) },
      order: typeof order === 'string' ? (orders[order] ?? order) : order,
    });
  },

  getStaffNum: (context, { id }) => memberIds(context, id).length,

  /** Those of the departments below too, each once. */
  getAllStaffs: (context, { id }) => context.db.table(staffs).page({ where: { id: allMemberIds(context, id) } }),

  getAllStaffNum: (context, { id }) => allMemberIds(context, id).length,

  getChildDepartments: ({ db }, { id: parentId }) => db.table(departments).find({ where: { parentId } }),

  getAllChildren: ({ db }, { id }) => departmentsBelow(db, id),

  deleteDepartFromCostCenter: changing(({ db }, { id: ownerId }, costCenterId: string) => {
    if (db.table(costCenters).first({ id: costCenterId, ownerId })) {
      db.table(costCenters).update(costCenterId, { ownerId: null });
    }
    return true;
  }),

  getOaType: ({ db }, { companyId }) => db.table(companies).need(companyId).oa ?? EApproveChannel.VX,

  getOaDeptIdProperty: ({ db }, { id: departmentId }) => db.named('DepartmentProperty').first({ departmentId }) ?? null,

  deleteDepartmentProperty: changing(({ db }, { id: departmentId }) => {
    const store = db.named('DepartmentProperty');
    for (const { id } of store.find({ where: { departmentId } })) store.delete(id);
    return true;
  }),

  getWaitApproveTripNumber: (context, { id }) =>
    context.db.table(tripApproves).count({ ...undecided(), accountId: memberIds(context, id) }),
} satisfies Methods<Department>;

function memberIds({ db }: Context, departmentId: string): string[] {
  const members = db.table(staffDepartments).find({ where: { departmentId } });
  return members.map(({ staffId }) => staffId).filter((id) => db.table(staffs).get(id));
}

function allMemberIds(context: Context, departmentId: string): string[] {
  const ids = [departmentId, ...departmentsBelow(context.db, departmentId).map(({ id }) => id)];
  return [...new Set(ids.flatMap((id) => memberIds(context, id)))];
}
