import { now } from '@shared/dates';
import { type Staff } from './staff';
import { EStaffStatus } from './staff.enums';

/** An order that a list of staff can have. */
export interface StaffOrder {
  /** The server's name of it. */
  value: string;
  /** In the action sheet, and above the list. */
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

/** Who has been with the company for less than a day. */
export function isNewStaff({ status, createdAt }: Pick<Staff, 'status' | 'createdAt'>): boolean {
  return status === EStaffStatus.ACTIVE && now().diff(createdAt, 'hour') < 24;
}
