import { type Context } from '../core/context';
import { type Methods } from '../core/parts';
import { type Order, type Query } from '../core/query';
import { staffDepartments, type Department } from '../data/departments';
import { staffs } from '../data/staffs';

/** Orders that have a name of their own. */
const orders: Record<string, Order> = {
  createdAt: ['createdAt', 'desc'],
  nameAsc: ['name', 'asc'],
  nameDesc: ['name', 'desc'],
  role: ['roleId', 'asc'],
  travelPolicy: ['travelPolicyId', 'asc'],
};

export default {
  getStaffs(context, { id }, { where, order, ...query }: Query = {}) {
    return context.db.table(staffs).page({
      ...query,
      where: { ...where, id: memberIds(context, id) },
      order: typeof order === 'string' ? (orders[order] ?? order) : order,
    });
  },

  getStaffNum: (context, { id }) => memberIds(context, id).length,
} satisfies Methods<Department>;

function memberIds({ db }: Context, departmentId: string): string[] {
  const members = db.table(staffDepartments).find({ where: { departmentId } });
  return members.map(({ staffId }) => staffId).filter((id) => db.table(staffs).get(id));
}
