/*
 * Creates, changes and deletes departments while keeping each company's departments a tree with
 * one company throughout. A new or changed parent goes through `checkParent` before anything is
 * written. Cost centers follow along: creation opens one, and an update copies the department's
 * name to it.
 */
import { ERR, ERROR_CODE_C } from '@api/errors';
import { type Database } from '../core/database';
import { type Operations } from '../access/operations';
import { openCostCenterFor } from '../rules/cost-centers';
import { departmentsBelow, membersOf, moveStaff } from '../rules/departments';
import { costCenters } from '../tables/cost-centers';
import { type Department, departments, staffDepartments } from '../tables/departments';
import { staffs } from '../tables/staffs';

export default {
  createDepartment({ db, guarded, manager }, values: Department) {
    const { companyId = manager.companyId } = values;
    // Without a parent in the request, the department goes below the company's top department, the
    // one whose `parentId` is null.
    const parentId = values.parentId ?? db.table(departments).first({ companyId, parentId: null })?.id;
    checkParent(db, companyId, parentId);
    const department = guarded(departments).create({ ...values, companyId, parentId });
    openCostCenterFor(db, department);
    return department;
  },

  updateDepartment({ db, guarded }, { id, ...changes }: Partial<Department> & { id: string }) {
    const before = guarded(departments).needToChange(id);
    const { companyId } = before;
    // An explicit null also counts as a change of parent and is checked. The department's own id
    // is passed so that the tree can't get a loop.
    if ('parentId' in changes) checkParent(db, companyId, changes.parentId, id);
    const { managerId = before.managerId } = changes;
    // Only a new manager is checked. Null removes the manager, and sending the present manager
    // again passes even if that person has since left the department.
    if (managerId && managerId !== before.managerId) {
      const manager = db.table(staffs).get(managerId);
      if (manager?.companyId !== companyId) throw ERR.USER_NOT_EXIST();
      if (!membersOf(db, before).includes(managerId)) {
        throw new ERROR_CODE_C(ERR.CHANGE_STATUS.code, `${manager.name}已不在${before.name}，请重新选择主管`);
      }
    }
    const department = guarded(departments).update(id, changes);
    const own = db.table(costCenters).first({ ownerId: id });
    if (own) db.table(costCenters).update(own.id, { name: department.name });
    return department;
  },

  /** The deleted department's staff, and the departments below it, move to the parent department. */
  deleteDepartment({ db, guarded }, { id }: { id: string }) {
    const { parentId } = guarded(departments).needToChange(id);
    if (!parentId) throw ERR.FORBIDDEN();
    // Children are moved before the delete so that none points to a missing parent. With A above B
    // above C, deleting B gives C the parent A. The top department has no parent to take them,
    // which is why it was refused above.
    for (const child of db.table(departments).find({ where: { parentId: id } })) {
      db.table(departments).update(child.id, { parentId });
    }
    for (const { staffId } of db.table(staffDepartments).find({ where: { departmentId: id } })) {
      moveStaff(db, staffId, [id], [parentId]);
    }
    db.table(departments).delete(id);
    return true;
  },
} satisfies Operations;

/** The parent can't be the department itself or a department below it. */
function checkParent(db: Database, companyId: string, parentId?: string | null, id = ''): void {
  const parent = db.table(departments).get(parentId);
  const isBelow = parentId === id || departmentsBelow(db, id).some((each) => each.id === parentId);
  // A parent that isn't found has no `companyId`, so it fails the same comparison as a parent in
  // another company.
  if (parent?.companyId !== companyId || isBelow) throw ERR.INVALID_ARGUMENT('parentId');
}
