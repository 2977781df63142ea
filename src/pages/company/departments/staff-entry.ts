import { type Staff } from '@models/staff/staff';
import { EStaffRole, EStaffRoleNames, EStaffStatus } from '@models/staff/staff.enums';
import { now } from '@shared/dates';

/** A staff member as the lists of a department show them. */
export interface StaffEntry {
  staff: Staff;
  /** The name of the travel policy; empty when there is none. */
  travelPolicy: string;
  /** The staff id. */
  value: string;
}

export interface Mark {
  text: string;
  /** The kind of tag. */
  tone: '' | 'mark' | 'warn' | 'off';
}

export interface SortOption {
  /** The server's name of the order. */
  key: string;
  inSheet: string;
  inBar: string;
}

export const sortOptions: SortOption[] = [
  { key: 'createdAt', inSheet: '最近加入', inBar: '最近加入' },
  { key: 'nameAsc', inSheet: '姓名（A-Z）', inBar: '姓名(A-Z)' },
  { key: 'nameDesc', inSheet: '姓名（Z-A）', inBar: '姓名(Z-A)' },
  { key: 'role', inSheet: '角色', inBar: '角色' },
  { key: 'travelPolicy', inSheet: '差旅标准', inBar: '差旅标准' },
];

/** What stands beside a name: a managing role, and that somebody is new or has not joined yet. */
export function marksOf({ roleId, status, createdAt }: Pick<Staff, 'roleId' | 'status' | 'createdAt'>): Mark[] {
  const marks: Mark[] = [];
  if (roleId === EStaffRole.ADMIN) marks.push({ text: EStaffRoleNames[roleId], tone: '' });
  if (roleId === EStaffRole.OWNER) marks.push({ text: EStaffRoleNames[roleId], tone: 'mark' });
  if (status === EStaffStatus.ACTIVE && now().diff(createdAt, 'hour') < 24)
    marks.push({ text: '新加入', tone: 'warn' });
  if (!status) marks.push({ text: '未激活', tone: 'off' });
  return marks;
}

/** The entries without those who came before. */
export function delRepeatStaffs<T extends { value: string }>(entries: T[]): T[] {
  return entries.filter(({ value }, at) => entries.findIndex((each) => each.value === value) === at);
}
