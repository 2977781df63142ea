import { type Department } from '@models/company/department';
import { type TravelPolicy } from '@models/company/travel-policy';
import { type Staff } from '@models/staff/staff';
import { EStaffStatus } from '@models/staff/staff.enums';
import { now } from '@shared/dates';

export interface SortOption {
  /** On the sort bar, and in the action sheet. */
  name: string;
  text: string;
  /** One of the server's own orders. */
  value: string;
}

export const sortOptions: readonly SortOption[] = [
  { name: '最近加入', text: '最近加入', value: 'createdAt' },
  { name: '姓名(A-Z)', text: '姓名（A-Z）', value: 'nameAsc' },
  { name: '姓名(Z-A)', text: '姓名（Z-A）', value: 'nameDesc' },
  { name: '角色', text: '角色', value: 'role' },
  { name: '差旅标准', text: '差旅标准', value: 'travelPolicy' },
];

export interface Member {
  staff: Staff;
  policy?: TravelPolicy | null;
  newStaff: boolean;
}

/** What the organisation picker shows of one department. */
export interface DepartmentView {
  department: Department;
  children: Department[];
  /** The first page of its own staff. */
  members: Member[];
}

export function isNewStaff({ status, createdAt }: Pick<Staff, 'status' | 'createdAt'>): boolean {
  return status === EStaffStatus.ACTIVE && now().diff(createdAt, 'hour') < 24;
}
