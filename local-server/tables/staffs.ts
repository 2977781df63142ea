import { type EStaffRole, type EStaffStatus } from '@models/staff/staff.enums';
import { table } from '../core/database';

/** A person in several companies has several staff records. */
export interface Staff {
  name: string;
  pinyin?: string;
  /** Initials of the name. */
  letter?: string;
  /** 0: not given, 1: male, 2: female. */
  sex?: number;
  mobile?: string;
  email?: string;
  isValidateEmail?: boolean;
  avatar?: string;
  avatarColor?: string;
  roleId: EStaffRole;
  status: EStaffStatus;
  companyId: string;
  accountId?: string;
  travelPolicyId?: string;
  /** The head of the person's department. */
  managerId?: string;
  ridePolicyId?: string;
  /** The highest price in yuan of a ride that this person may order. */
  carLimit?: number;
  isNeedChangePwd?: boolean;
  balancePoints?: number;
}

export const staffs = table<Staff>('Staff', { module: 'staff' });

/** A person's data at the creation of an approval request or a trip. */
export interface StaffSnapshot {
  id: string;
  name: string;
  mobile?: string;
  sex?: number;
  avatar?: string;
  avatarColor?: string;
  companyId: string;
}
