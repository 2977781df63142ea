import { EStaffRole } from '@models/staff/staff.enums';
import { offersFor } from './staff-rights';

const { OWNER, ADMIN, COMMON, FINANCE } = EStaffRole;

it.each<[who: string, viewer: EStaffRole, member: EStaffRole | 'self', status: number, hasLeft: boolean, string[]]>([
  ['the owner, themselves', OWNER, 'self', 1, false, ['edit']],
  ['the owner, an invited administrator', OWNER, ADMIN, 0, false, ['inviteAgain', 'inactiveNote', 'remove']],
  ['an administrator, another one', ADMIN, ADMIN, 0, false, []],
  ['an administrator, themselves', ADMIN, 'self', 1, false, ['edit']],
  ['an administrator, the owner', ADMIN, OWNER, 0, false, []],
  ['an administrator, an employee', ADMIN, COMMON, 1, false, ['edit']],
  ['an administrator, somebody who left', ADMIN, COMMON, 1, true, []],
  ['an administrator, somebody who left uninvited', ADMIN, COMMON, 0, true, ['inactiveNote', 'remove']],
  ['an employee, a colleague', COMMON, COMMON, 1, false, []],
  ['an employee, an invited administrator', COMMON, ADMIN, 0, false, []],
  ['finance, an invited employee', FINANCE, COMMON, 0, false, ['inviteAgain', 'inactiveNote']],
])('offers to %s', (_, role, other, status, hasLeft, expected) => {
  const viewer = { id: 'me', roleId: role, status };
  const offers = offersFor(viewer, other === 'self' ? viewer : { id: 'other', roleId: other, status }, hasLeft);
  expect(Object.entries(offers).flatMap(([name, isOffered]) => (isOffered ? name : []))).toEqual(expected);
});
