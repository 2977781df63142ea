/*
 * Checks which buttons and notes a viewer gets on a member's page, for pairs of roles, joined or
 * invited members, and members who have left.
 */
import { EStaffRole } from '@models/staff/staff.enums';
import { offersFor } from './staff-rights';

const { OWNER, ADMIN, COMMON, FINANCE } = EStaffRole;

// Status 0 stands for somebody who was invited but hasn't joined. The finance row shows that
// inviting again and removing are separate rights: finance staff may do the first for an employee,
// but not the second.
it.each<[who: string, viewer: EStaffRole, member: EStaffRole | 'self', status: number, hasLeft: boolean, string[]]>([
  ['the owner on their own page', OWNER, 'self', 1, false, ['edit']],
  [
    'the owner on the page of an invited administrator',
    OWNER,
    ADMIN,
    0,
    false,
    ['inviteAgain', 'inactiveNote', 'remove'],
  ],
  ['an administrator on the page of another one', ADMIN, ADMIN, 0, false, []],
  ['an administrator on their own page', ADMIN, 'self', 1, false, ['edit']],
  ['an administrator on the page of the owner', ADMIN, OWNER, 0, false, []],
  ['an administrator on the page of an employee', ADMIN, COMMON, 1, false, ['edit']],
  ['an administrator on the page of somebody who has left', ADMIN, COMMON, 1, true, []],
  [
    'an administrator on the page of somebody who has left and never joined',
    ADMIN,
    COMMON,
    0,
    true,
    ['inactiveNote', 'remove'],
  ],
  ['an employee on the page of a colleague', COMMON, COMMON, 1, false, []],
  ['an employee on the page of an invited administrator', COMMON, ADMIN, 0, false, []],
  ['finance staff on the page of an invited employee', FINANCE, COMMON, 0, false, ['inviteAgain', 'inactiveNote']],
])('shows the right buttons to %s', (_, role, other, status, hasLeft, expected) => {
  // For 'self' the same object is passed twice, so the ids match.
  const viewer = { id: 'me', roleId: role, status };
  const offers = offersFor(viewer, other === 'self' ? viewer : { id: 'other', roleId: other, status }, hasLeft);
  // Keeps only the names of the offers that are true. The comparison depends on order, so the
  // expected lists must follow the property order in offersFor().
  expect(Object.entries(offers).flatMap(([name, isOffered]) => (isOffered ? name : []))).toEqual(expected);
});
