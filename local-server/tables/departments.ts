import { type EDepartmentStatus } from '@models/company/company.enums';
import { table } from '../core/database';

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

export const departments = table<Department>('Department', { module: 'department' });

export const staffDepartments = table<StaffDepartment>('StaffDepartment', { module: 'department' });
