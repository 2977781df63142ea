import { now } from '@shared/dates';
import { type Staff } from './staff';
import { EStaffStatus } from './staff.enums';

export interface StaffOrder {
  /** The server's name of the sort order. */
  value: string;
  /** The label in the action sheet. `name` is the label above the list. */
  text: string;
  name: string;
}

export const staffOrders: readonly StaffOrder[] = [
  { value: 'createdAt', text: '最近加入', name: '最近加入' },
  { value: 'nameAsc', text: '姓名（A-Z）', name: '姓名(A-Z)' },
  { value: 'nameDesc', text: '姓名（Z-A）', name: '姓名(Z-A)' },
  { value: 'role', text: '角色', name: '角色' },
  { value: 'travelPolicy', text: '差旅标准', name: '差旅标准' },
];

export function isNewStaff({ status, createdAt }: Pick<Staff, 'status' | 'createdAt'>): boolean {
  return status === EStaffStatus.ACTIVE && now().diff(createdAt, 'hour') < 24;
}
