import { type EDepartmentStatus } from '@models/company/company.enums';
import { table } from '../core/database';

export interface Department {
  name: string;
  code?: string;
  /** New staff join this department if no other is chosen. */
  isDefault?: boolean;
  /** Null for a company's root department. */
  parentId?: string | null;
  managerId?: string | null;
  companyId: string;
  status: EDepartmentStatus;
}

export interface StaffDepartment {
  staffId: string;
  departmentId: string;
}

export const departments = table<Department>('Department', { module: 'department' });

export const staffDepartments = table<StaffDepartment>('StaffDepartment', { module: 'department' });
