import { ERR, ERROR_CODE_C } from '@api/errors';
import { ENoticeType } from '@models/notice/notice.enums';
import { type Context } from '../../access/context';
import { changing, type Methods } from '../../access/operations';
import { type Database } from '../../core/database';
import { departmentsOf, membersOf, moveStaff } from '../../rules/departments';
import { notify } from '../../rules/notices';
import { snapshotOf } from '../../rules/staffs';
import { departments } from '../../tables/departments';
import { type Staff, staffs } from '../../tables/staffs';
import { travelPolicies } from '../../tables/travel-policies';

type Ids = { id: string }[];

const idsOf = (records: Ids) => records.map(({ id }) => id);

/** The fields that an administrator can change, with their names in notifications. */
const labels: Partial<Record<keyof Staff, string>> = {
  name: '姓名',
  mobile: '手机号',
  email: '邮箱',
  sex: '性别',
  roleId: '角色',
  travelPolicyId: '差旅标准',
};

export default {
  getStaffSnapshot: (_, staff) => snapshotOf(staff),

  getTravelPolicy: ({ db }, { travelPolicyId }) => db.table(travelPolicies).get(travelPolicyId) ?? null,

  getDepartments: ({ db }, { id }) => departmentsOf(db, id),

  getDepartmentsStr: ({ db }, { id }) =>
    departmentsOf(db, id)
      .map(({ name }) => name)
      .join(','),

  addDepartment(context, { id }, added: Ids) {
    move(context, [id], [], idsOf(added));
    return true;
  },

  updateStaffDepartment(context, { id }, chosen: Ids) {
    move(context, [id], idsOf(departmentsOf(context.db, id)), idsOf(chosen));
    return true;
  },

  moveStaffsDepartment(context, _, batch: { staffIds: string[]; fromDepartmentId: string; departmentIds: string[] }) {
    const from = context.guarded(departments).need(batch.fromDepartmentId);
    const members = membersOf(context.db, from);
    // Another administrator has already moved these people. A second move would put them in two departments.
    const gone = batch.staffIds.filter((id) => !members.includes(id));
    if (gone.length) throw notDue(`${namesOf(context.db, gone)}已不在${from.name}，请重新选择`);
    move(context, batch.staffIds, [batch.fromDepartmentId], batch.departmentIds);
    return true;
  },

  /** Notifies `staff` of an administrator's changes. `before` has the old values. */
  notifyUpdateStaff: changing(({ db }, staff, before: Partial<Staff> & { departmentNames?: string }) => {
    const changed = Object.entries(labels).filter(([field]) => {
      const name = field as keyof Staff;
      return name in before && (before[name] ?? '') !== (staff[name] ?? '');
    });
    const now = departmentsOf(db, staff.id).map(({ name }) => name);
    const names = changed.map(([, label]) => label);
    if (before.departmentNames !== undefined && before.departmentNames !== now.join(',')) names.push('部门');
    if (names.length) {
      notify(db, [staff.id], {
        type: ENoticeType.SYSTEM_NOTICE,
        title: '您的信息有变更',
        content: `<p>管理员修改了您的${names.join('、')}。</p>`,
      });
    }
    return true;
  }),
} satisfies Methods<Staff>;

/** Moves all these people or none. Everybody must stay in at least one department. */
function move({ db, guarded, manager }: Context, staffIds: string[], from: string[], to: string[]): void {
  if (!to.length) throw ERR.INVALID_ARGUMENT('departmentIds');
  for (const id of to) guarded(departments).need(id);
  if (staffIds.some((id) => db.table(staffs).need(id).companyId !== manager.companyId)) throw ERR.FORBIDDEN();
  for (const left of from.filter((id) => !to.includes(id))) {
    const { managerId, name } = db.table(departments).need(left);
    if (managerId && staffIds.includes(managerId))
      throw notDue(`${namesOf(db, [managerId])}是${name}的主管，不能移出该部门`);
  }
  for (const id of staffIds) moveStaff(db, id, from, to);
}

const namesOf = (db: Database, ids: string[]) => ids.map((id) => db.table(staffs).getAny(id)?.name ?? '').join('、');

const notDue = (message: string) => new ERROR_CODE_C(ERR.CHANGE_STATUS.code, message);
