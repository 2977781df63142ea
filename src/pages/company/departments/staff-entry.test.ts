/*
 * Checks which tags `marksOf` gives for a role, a status and the time since joining, and in which
 * order.
 */
import { EStaffRole } from '@models/staff/staff.enums';
import { marksOf } from './staff-entry';

const { OWNER, ADMIN, COMMON, FINANCE } = EStaffRole;

it.each<[role: EStaffRole, status: number | undefined, hoursAgo: number, marks: string[]]>([
  [COMMON, 1, 23.9, ['新加入']],
  [COMMON, 1, 24, []],
  [COMMON, 0, 1, ['未激活']],
  [COMMON, undefined, 100, ['未激活']],
  [FINANCE, 2, 1, []],
  [OWNER, 1, 100, ['创建者']],
  [ADMIN, 1, 2, ['管理员', '新加入']],
])(
  'a staff member with role %i and status %s, who joined %d hours ago, has the tags %j',
  (roleId, status, hoursAgo, marks) => {
    // Counted back from the current time in milliseconds. 23.9 hours is still new, 24 hours no
    // longer is.
    const createdAt = new Date(Date.now() - hoursAgo * 3600_000);
    expect(marksOf({ roleId, status: status!, createdAt }).map(({ text }) => text)).toEqual(marks);
  },
);
