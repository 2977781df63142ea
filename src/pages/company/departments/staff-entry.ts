import { type Staff } from '@models/staff/staff';
import { isNewStaff } from '@models/staff/staff-list';
import { EStaffRole, EStaffRoleNames } from '@models/staff/staff.enums';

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

/** What stands beside a name: a managing role, and that somebody is new or has not joined yet. */
export function marksOf({ roleId, status, createdAt }: Pick<Staff, 'roleId' | 'status' | 'createdAt'>): Mark[] {
  const marks: Mark[] = [];
  if (roleId === EStaffRole.ADMIN) marks.push({ text: EStaffRoleNames[roleId], tone: '' });
  if (roleId === EStaffRole.OWNER) marks.push({ text: EStaffRoleNames[roleId], tone: 'mark' });
  if (isNewStaff({ status, createdAt })) marks.push({ text: '新加入', tone: 'warn' });
  if (!status) marks.push({ text: '未激活', tone: 'off' });
  return marks;
}
