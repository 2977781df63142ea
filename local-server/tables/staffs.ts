import { type EStaffRole, type EStaffStatus } from '@models/staff/staff.enums';
import { table } from '../core/database';

/** Somebody's membership of a company. */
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
  /** Who leads the person's department. */
  managerId?: string;
  ridePolicyId?: string;
  /** The most a car ride may cost, in yuan. */
  carLimit?: number;
  isNeedChangePwd?: boolean;
  balancePoints?: number;
}

export const staffs = table<Staff>('Staff', { module: 'staff' });

/** What requests and trips keep of a person, as they were at the time. */
export interface StaffSnapshot {
  id: string;
  name: string;
  mobile?: string;
  sex?: number;
  avatar?: string;
  avatarColor?: string;
  companyId: string;
}
