import { Injectable } from '@angular/core';
import { ERR } from '@api/errors';
import { ModelRegistry, type Pager } from '@api/model';
import { currentMember } from '@app/services/current-member';
import { Department } from '@models/company/department';
import { type Staff } from '@models/staff/staff';
import { type ListPage, followedBy, pagerPages } from '@shared/paged-list';
import { type FoundItem } from '@widgets/search/search-options';
import { type StaffEntry } from './staff-entry';

/** The id of an artificial department with all staff who have left the company. */
export const formerStaffId = 'leave_staff_department';

/** A department with its child departments. */
export interface Level {
  /** Undefined in the list of staff who have left the company. */
  department?: Department;
  rows: { id: string; name: string; staffNum?: number }[];
}

/** The parameters of the page in which the user selects several departments. */
export interface DepartmentChoice {
  rootDepartment: Department;
  childDepartments: Department[];
  addedDepartments?: readonly Department[];
}

export interface StaffMove {
  staffIds: string[];
  departmentIds: string[];
}

/** Manager and parent are undefined unless the user has selected new ones. */
export interface DepartmentForm {
  name: string;
  manager?: Staff;
  parent?: Department;
}

export interface FoundStaff extends FoundItem {
  /** The staff id. */
  value: string;
}

const named = (keyword: string) => ({ where: { name: { $ilike: `%${keyword}%` } } });

@Injectable({ providedIn: 'root' })
export class DepartmentsService {
  async root(): Promise<Department> {
    return (await currentMember()).company.getRootDepartment();
  }

  /** The newest department first, each with its number of staff. */
  childrenOf(department: Department): Promise<Department[]> {
    return department.getChildDeptStaffNum();
  }

  async choice(addedDepartments: readonly Department[]): Promise<DepartmentChoice> {
    const rootDepartment = await this.root();
    return { rootDepartment, childDepartments: await this.childrenOf(rootDepartment), addedDepartments };
  }

  /**
   * A department object for sending requests, without the department's data. Without `id`, the root department.
   * Undefined for `formerStaffId`.
   */
  async placeOf(id?: string): Promise<Department | undefined> {
    return id === formerStaffId ? undefined : (await currentMember()).company.departmentAt(id);
  }

  /** Loads the root department by default. If staff have left the company, the root also has an entry for them. */
  async level(id: string | undefined, asked: Promise<Department | undefined>): Promise<Level> {
    const formerStaff = id ? undefined : this.formerStaff();
    formerStaff?.catch(() => {});
    const place = await asked;
    if (!place) return { rows: [] };
    const [department, children, former] = await Promise.all([
      id ? ModelRegistry.department.get(id) : place,
      this.childrenOf(place),
      formerStaff,
    ]);
    if (!department) throw ERR.DATA_NOT_EXIST();
    const formerRow = former?.length
      ? [{ id: formerStaffId, name: '离职员工', staffNum: former.total ?? former.length }]
      : [];
    return { department, rows: [...children, ...formerRow] };
  }

  /** Without `order`, the server decides how the staff are sorted. */
  async staffOf(department: Department | undefined, order?: string): Promise<ListPage<StaffEntry>> {
    const search = !department
      ? this.formerStaff()
      : order
        ? department.getStaffs({ where: {}, order })
        : department.getStaffs();
    return pagerPages(search, (staff) => this.entryOf(staff));
  }

  async entryOf(staff: Staff): Promise<StaffEntry> {
    return { staff, travelPolicy: (await staff.getTravelPolicy())?.name ?? '', value: staff.id };
  }

  /** The first page of a department's staff. */
  async membersOf(department: Department): Promise<Staff[]> {
    return (await department.getStaffs()).filter((staff) => staff !== null);
  }

  searchIn(department: Department, keyword: string): Promise<Pager<Staff>> {
    return department.getStaffs(named(keyword));
  }

  /** Searches the whole company. The staff of `department` come first. */
  async search(department: Department, keyword: string): Promise<ListPage<FoundStaff>> {
    const { company } = await currentMember();
    const [near, all] = await Promise.all(
      [department, company].map((group) =>
        pagerPages(group.getStaffs(named(keyword)), async (staff) => ({
          staff,
          value: staff.id,
          travelPolicy: { data: await staff.getTravelPolicy() },
        })),
      ),
    );
    return followedBy(near, all);
  }

  async move(from: Department, { staffIds, departmentIds }: StaffMove): Promise<void> {
    const { staff } = await currentMember();
    await staff.moveStaffsDepartment({ staffIds, fromDepartmentId: from.id, departmentIds });
  }

  newBelow(parent: Department): Department {
    const department = Department.create();
    department.parent = parent;
    return department;
  }

  async create(department: Department): Promise<void> {
    department.company = (await currentMember()).company;
    await department.save();
  }

  async change(department: Department, changes: Partial<DepartmentForm>): Promise<void> {
    await Object.assign(department, changes).save();
  }

  /** Departments from a server reply have only the id of their manager. */
  async loadManager(department: Department): Promise<void> {
    const { managerId } = department;
    const manager = await ModelRegistry.staff.get(managerId);
    // The department may have got another manager while this one was loading.
    if (department.managerId === managerId) department.manager = manager;
  }

  private async formerStaff(): Promise<Pager<Staff> | undefined> {
    return (await (await currentMember()).company.getSeparatedEmployee())[0];
  }
}
