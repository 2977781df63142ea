/*
 * Holds two tables and one single case. The first table pairs a viewer with a member and lists the
 * offers expected on that member's page. The second lists form entries with the message expected
 * for each, and the last case compares a form with the values it started from.
 */
import { EStaffRole } from '@models/staff/staff.enums';
import { complaintAbout, emptyForm, tidied } from './staff-form';
import { offersFor } from './staff-rights';

const { OWNER, ADMIN, COMMON, FINANCE } = EStaffRole;

// An administrator gets nothing on the page of another one, because managers can be edited only by
// themselves or an owner, and nobody can remove a member of their own role. For somebody who left
// with status 0, the invitation disappears, but the note and the removal stay.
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
  // The status is meant for the member; the viewer's own one matters only in the 'self' rows,
  // where both are the same object.
  const viewer = { id: 'me', roleId: role, status };
  const offers = offersFor(viewer, other === 'self' ? viewer : { id: 'other', roleId: other, status }, hasLeft);
  expect(Object.entries(offers).flatMap(([name, isOffered]) => (isOffered ? name : []))).toEqual(expected);
});

it.each([
  ['', '', 'x', '姓名不能为空'],
  ['欧阳予安之子', '', 'x', '姓名格式不符合要求，请重新输入'],
  ['欧阳予安之', '  ', 'x', '手机号不能为空'],
  ['Anna Smith', '1381234', 'x', '手机号格式不正确'],
  ['阮青', '135 1234 5678', 'x', '邮箱格式不正确'],
  ['阮青', '135 1234 5678', '  ', undefined],
  ['阮青', '13512345678', ' ruan@yunling.example ', undefined],
])('the form with %j, %j and %j is told %j', (name, mobile, email, complaint) => {
  expect(complaintAbout(tidied({ ...emptyForm(), name, mobile, email }))).toBe(complaint);
});

it('only what is new on the form of a colleague is checked', () => {
  // Both the name and the email would fail if they were new.
  const kept = { ...emptyForm(), name: '阿卜杜热合曼', mobile: '', email: 'x' };
  expect(complaintAbout(kept, kept)).toBeUndefined();
  expect(complaintAbout({ ...kept, mobile: '1381234' }, kept)).toBe('手机号格式不正确');
  expect(complaintAbout(kept, { ...kept, mobile: '13512345678' })).toBe('手机号不能为空');
});
