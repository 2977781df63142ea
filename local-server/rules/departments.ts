/*
 * Answers who belongs to which department and who approves for whom. Memberships are separate
 * rows, and staff without such a row count as members of the company's default department, a rule
 * that `departmentsOf` and `membersOf` apply from opposite sides and that must stay the same in
 * both. `headOf` builds on this to climb from a person's department to an approver.
 */
import { EStaffRole, EStaffStatus } from '@models/staff/staff.enums';
import { type Database, type Row } from '../core/database';
import { type Department, departments, staffDepartments } from '../tables/departments';
import { type Staff, staffs } from '../tables/staffs';

/**
 * Leaves out the department itself. Direct children come first, then what is below each of them.
 * The `parentId` links must not form a loop, or the recursion wouldn't end.
 */
export function departmentsBelow(db: Database, id: string): Row<Department>[] {
  const children = db.table(departments).find({ where: { parentId: id } });
  return [...children, ...children.flatMap((child) => departmentsBelow(db, child.id))];
}

/**
 * Memberships outside `from` are left alone: somebody in A and B, moved from [A] to [C], ends up
 * in B and C.
 */
export function moveStaff(db: Database, staffId: string, from: string[], to: string[]): void {
  const store = db.table(staffDepartments);
  const present = store.find({ where: { staffId } });
  for (const { id, departmentId } of present) {
    if (from.includes(departmentId) && !to.includes(departmentId)) store.delete(id);
  }
  // The set prevents two rows for the same department if `to` contains duplicates.
  for (const departmentId of new Set(to)) {
    if (!present.some((each) => each.departmentId === departmentId)) store.create({ staffId, departmentId });
  }
}

/**
 * A person without a department belongs to the company's default one. This happens if the connection ends while an
 * administrator adds the person.
 */
export function departmentsOf(db: Database, staffId: string): Row<Department>[] {
  const memberships = db.table(staffDepartments).find({ where: { staffId } });
  // Memberships whose department no longer exists are dropped from the result.
  if (memberships.length)
    return memberships.flatMap(({ departmentId }) => db.table(departments).get(departmentId) ?? []);
  const staff = db.table(staffs).get(staffId);
  return staff ? db.table(departments).find({ where: { companyId: staff.companyId, isDefault: true } }) : [];
}

export function membersOf(db: Database, { id, companyId, isDefault }: Row<Department>): string[] {
  // Reads the memberships of all departments, because the default department also needs to know
  // who has none.
  const memberships = db.table(staffDepartments).find();
  const own = memberships.filter(({ departmentId }) => departmentId === id).map(({ staffId }) => staffId);
  const others = { companyId, id: { $notIn: memberships.map(({ staffId }) => staffId) } };
  const inNone = isDefault ? db.table(staffs).find({ where: others }) : [];
  // Ids of staff who no longer exist are filtered out.
  return [...own.filter((each) => db.table(staffs).get(each)), ...inNone.map((staff) => staff.id)];
}

/**
 * Invited people who haven't signed in yet aren't active, so they don't count as colleagues.
 */
export function colleaguesOf(db: Database, { id, companyId }: Row<Staff>): Row<Staff>[] {
  return db.table(staffs).find({ where: { companyId, status: EStaffStatus.ACTIVE, id: { $ne: id } } });
}

/**
 * The head of the department approves a person's trips. A head's own trips go to the next head above, and people
 * without colleagues approve their own.
 */
export function headOf(db: Database, staff: Row<Staff>): Row<Staff> {
  // If a person is in several departments, the first one decides.
  let department: Row<Department> | undefined = departmentsOf(db, staff.id)[0];
  // Remembers the departments already visited, so that a loop in the `parentId` links ends the
  // climb.
  const seen = new Set<string>();
  while (department && !seen.has(department.id)) {
    seen.add(department.id);
    const head = db.table(staffs).get(department.managerId);
    if (head && head.id !== staff.id) return head;
    department = db.table(departments).get(department.parentId);
  }
  const others = colleaguesOf(db, staff);
  // Reached if no department up to the top has a head other than this person. An administrator is
  // preferred to an owner, then comes the first active colleague, and finally the person.
  const ranked = [EStaffRole.ADMIN, EStaffRole.OWNER].map((role) => others.find(({ roleId }) => roleId === role));
  return ranked.find(Boolean) ?? others[0] ?? staff;
}
