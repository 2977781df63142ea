import { type Staff } from '@models/staff/staff';
import { isNewStaff } from '@models/staff/staff-list';
import { EStaffRole, EStaffRoleNames } from '@models/staff/staff.enums';

export interface StaffEntry {
  staff: Staff;
  /** The policy's name. Empty if there is none. */
  travelPolicy: string;
  /** The staff id. */
  value: string;
}

export interface Mark {
  text: string;
  /** The CSS class for the tag's colour. */
  tone: '' | 'mark' | 'warn' | 'off';
}

/** The tags next to a name. */
export function marksOf({ roleId, status, createdAt }: Pick<Staff, 'roleId' | 'status' | 'createdAt'>): Mark[] {
  const marks: Mark[] = [];
  if (roleId === EStaffRole.ADMIN) marks.push({ text: EStaffRoleNames[roleId], tone: '' });
  if (roleId === EStaffRole.OWNER) marks.push({ text: EStaffRoleNames[roleId], tone: 'mark' });
  if (isNewStaff({ status, createdAt })) marks.push({ text: '新加入', tone: 'warn' });
  if (!status) marks.push({ text: '未激活', tone: 'off' });
  return marks;
}
