/*
 * Decides from two people's roles, the member's status and whether they have left which actions a
 * page may offer. It only computes flags and changes nothing.
 */
import { type Staff } from '@models/staff/staff';
import { EStaffRole } from '@models/staff/staff.enums';

type Person = Pick<Staff, 'id' | 'roleId'> & { status?: number | null };

/** The buttons and notes on a staff member's page. */
export interface Offers {
  edit: boolean;
  inviteAgain: boolean;
  /** Whether to say that the staff member hasn't joined yet. */
  inactiveNote: boolean;
  remove: boolean;
}

const { OWNER, ADMIN, COMMON } = EStaffRole;
const manages = ({ roleId }: Person) => roleId === OWNER || roleId === ADMIN;

export function offersFor(viewer: Person, member: Person, isLeaveStaff: boolean): Offers {
  const isSelf = viewer.id === member.id;
  // Owners and administrators can be edited only by themselves or an owner; others by anyone
  // except common staff, so finance staff qualify too.
  const couldEdit = manages(member) ? isSelf || viewer.roleId === OWNER : viewer.roleId !== COMMON;
  // Strictly 0: a null or absent status doesn't count as invited.
  const isInvited = member.status === 0;
  return {
    edit: !isLeaveStaff && !isInvited && couldEdit,
    inviteAgain: !isLeaveStaff && isInvited && couldEdit,
    inactiveNote: isInvited && couldEdit,
    remove: !member.status && !isSelf && manages(viewer) && member.roleId !== viewer.roleId && member.roleId !== OWNER,
  };
}
