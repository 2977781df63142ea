/*
 * Builds each company's tree of departments from the list of people, and answers who belongs where
 * and who decides for whom. Sample ids are made from company and name, so departments, memberships
 * and staff point at each other without a lookup. parentId holds the tree: departmentsBelow walks
 * down it and headOf walks up. Membership is a table of its own, which moveStaff changes and
 * departmentsOf reads.
 */
import { EDepartmentStatus } from '@models/company/company.enums';
import { EStaffRole } from '@models/staff/staff.enums';
import { table, type Database, type Row } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { people } from './people';
import { staffs, type Staff } from './staffs';

export interface Department {
  name: string;
  code?: string;
  /** New staff join this one unless others are chosen. */
  isDefault?: boolean;
  /** Not set on the root of a company. */
  parentId?: string | null;
  managerId?: string | null;
  companyId: string;
  status: EDepartmentStatus;
}

/** Membership of a staff member in a department. */
export interface StaffDepartment {
  staffId: string;
  departmentId: string;
}

/** Departments that do not stand directly below the root. */
const parents: Record<string, string[]> = {
  产品研发中心: ['硬件研发部', '软件研发部', '测试部', '产品设计部'],
  软件研发部: ['前端组', '后端组', '算法组'],
  市场营销中心: ['华东销售部', '华南销售部', '华北销售部', '西南销售部', '海外业务部', '品牌市场部', '客户成功部'],
  供应链中心: ['采购部', '生产制造部', '质量管理部', '仓储物流部'],
};

/**
 * Drops the first two characters and a closing 有限公司: 甲乙丙丁有限公司 becomes 丙丁.
 */
const rootOf = (company: string) => company.slice(2).replace(/有限公司$/, '');

export const departments = table<Department>('Department', () =>
  [...new Set(people.map(({ company }) => company))].flatMap((company) => {
    const members = people.filter((person) => person.company === company);
    // The root has to come first: index 0 makes it the default department with no parent. The
    // others follow in the order in which people mention them, which also gives the codes 000,
    // 001, 002.
    const names = [rootOf(company), ...new Set(members.map(({ department }) => department))];
    return names.map((name, at) => {
      // The first person listed in a department leads it. Where nobody is listed, the first of the
      // company does.
      const head = members.find(({ department }) => department === name) ?? members[0];
      // A name that no entry of parents lists goes below the root. The parent's id is computed,
      // not looked up, so a company with a 前端组 also needs somebody in 软件研发部.
      const parent = Object.keys(parents).find((each) => parents[each].includes(name)) ?? names[0];
      return {
        id: sampleId('department', company, name),
        createdAt: daysAgo(800 - at),
        name,
        code: String(at).padStart(3, '0'),
        isDefault: at === 0,
        parentId: at === 0 ? null : sampleId('department', company, parent),
        managerId: sampleId('staff', company, head.name),
        companyId: sampleId('company', company),
        status: EDepartmentStatus.NORMAL,
      };
    });
  }),
);

export const staffDepartments = table<StaffDepartment>('StaffDepartment', () =>
  people
    .filter(({ hasLeft }) => !hasLeft)
    .map(({ company, name, department }) => ({
      id: sampleId('staffDepartment', company, name),
      staffId: sampleId('staff', company, name),
      departmentId: sampleId('department', company, department),
    })),
);

/** All departments below one, at every depth. */
export function departmentsBelow(db: Database, id: string): Row<Department>[] {
  // Direct children come first, then what is below each. The recursion ends where a department has
  // no children, so parentId must not form a loop.
  const children = db.table(departments).find({ where: { parentId: id } });
  return [...children, ...children.flatMap((child) => departmentsBelow(db, child.id))];
}

/** Takes somebody out of departments and into others. */
export function moveStaff(db: Database, staffId: string, from: string[], to: string[]): void {
  const store = db.table(staffDepartments);
  // With memberships A and B, moving from [A, B] to [B, C] deletes A, leaves the row of B
  // untouched and creates C.
  const present = store.find({ where: { staffId } });
  for (const { id, departmentId } of present) {
    if (from.includes(departmentId) && !to.includes(departmentId)) store.delete(id);
  }
  for (const departmentId of new Set(to)) {
    if (!present.some((each) => each.departmentId === departmentId)) store.create({ staffId, departmentId });
  }
}

export function departmentsOf(db: Database, staffId: string): Row<Department>[] {
  const memberships = db.table(staffDepartments).find({ where: { staffId } });
  // A membership whose department isn't found is left out of the result.
  return memberships.flatMap(({ departmentId }) => db.table(departments).get(departmentId) ?? []);
}

/** Who decides on a person's requests: the head of the department, or of the next one above that the person doesn't lead. */
export function headOf(db: Database, staff: Row<Staff>): Row<Staff> {
  let department: Row<Department> | undefined = departmentsOf(db, staff.id)[0];
  // Ends the climb should parentId lead back to a department already visited.
  const seen = new Set<string>();
  while (department && !seen.has(department.id)) {
    seen.add(department.id);
    const head = db.table(staffs).get(department.managerId);
    if (head && head.id !== staff.id) return head;
    department = db.table(departments).get(department.parentId);
  }
  const { companyId } = staff;
  // Reached when no department on the way up has another person as its head, as for whoever leads
  // the root.
  return db.table(staffs).first({ companyId, roleId: EStaffRole.ADMIN }) ?? staff;
}
