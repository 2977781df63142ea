import { type Department } from '@models/company/department';
import { type TravelPolicy } from '@models/company/travel-policy';
import { type Staff } from '@models/staff/staff';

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
