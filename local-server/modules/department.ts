import { ERR } from '@api/errors';
import { type Database } from '../core/database';
import { ownFields } from '../core/entities';
import { type Operations } from '../core/parts';
import { departments, departmentsBelow, moveStaff, staffDepartments, type Department } from '../data/departments';

export default {
  /** Without a parent it stands directly below the company's root. */
  createDepartment({ db, company }, values: Department) {
    const { companyId = company.id } = values;
    const parentId = values.parentId ?? db.table(departments).first({ companyId, parentId: null })?.id;
    checkParent(db, companyId, parentId);
    return db.table(departments).create({ ...ownFields(values), companyId, parentId });
  },

  updateDepartment({ db }, { id, ...changes }: Partial<Department> & { id: string }) {
    const { companyId } = db.table(departments).need(id);
    if ('parentId' in changes) checkParent(db, companyId, changes.parentId, id);
    return db.table(departments).update(id, ownFields(changes));
  },

  /** Its people and the departments below move up. */
  deleteDepartment({ db }, { id }: { id: string }) {
    const { parentId } = db.table(departments).need(id);
    if (!parentId) throw ERR.FORBIDDEN();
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

/** A department stands below another one of its company, and never below itself. */
function checkParent(db: Database, companyId: string, parentId?: string | null, id = ''): void {
  const parent = db.table(departments).get(parentId);
  const isBelow = parentId === id || departmentsBelow(db, id).some((each) => each.id === parentId);
  if (parent?.companyId !== companyId || isBelow) throw ERR.INVALID_ARGUMENT('parentId');
}
