import { EAllowLogin } from '@models/company/company.enums';
import { type EStaffRole, EStaffStatus } from '@models/staff/staff.enums';
import { table, type Database, type Row } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { companies } from './companies';
import { people } from './people';
import { ridePolicyOf } from './ride-policies';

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
  isNeedChangePwd?: boolean;
  balancePoints?: number;
}

/** Dark enough for the white name on them. */
const avatarColors = ['#2f6fc4', '#a85f00', '#23804a', '#c2492f', '#7460b0', '#177e77'];

export const staffs = table<Staff>('Staff', () =>
  people.map(({ name, pinyin, isFemale, isInvited, hasLeft, mobile, email, company, department, role }, at) => ({
    id: sampleId('staff', company, name),
    createdAt: isInvited ? daysAgo(0.1) : daysAgo(60 + at * 5),
    deletedAt: hasLeft ? daysAgo(30) : null,
    name,
    pinyin: pinyin.replaceAll(' ', ''),
    letter: pinyin.replace(/(\w)\w*( |$)/g, '$1'),
    sex: isFemale ? 2 : 1,
    mobile,
    email,
    isValidateEmail: !isInvited && name !== '何欣悦',
    avatarColor: avatarColors[at % avatarColors.length],
    roleId: role,
    status: isInvited ? EStaffStatus.INVITED : EStaffStatus.ACTIVE,
    companyId: sampleId('company', company),
    accountId: sampleId('account', name),
    travelPolicyId: sampleId('travelPolicy', company, policyOf(name, company, department)),
    ridePolicyId: ridePolicyOf[name],
    managerId: managerOf(name, company, department),
    isNeedChangePwd: isInvited || name === '陈思雨',
    balancePoints: 100 + at * 10,
  })),
);

/** The first of a company travels as an executive, the first of a department as a manager. */
function policyOf(name: string, company: string, department: string): string {
  const colleagues = people.filter((person) => person.company === company);
  if (colleagues[0].name === name) return '高管';
  return colleagues.find((person) => person.department === department)?.name === name ? '经理' : '标准';
}

/** The first of a department leads it, and the first of the company leads these. */
function managerOf(name: string, company: string, department: string): string | undefined {
  const colleagues = people.filter((person) => person.company === company);
  const head = colleagues.find((person) => person.department === department);
  const manager = head?.name === name ? colleagues[0] : head;
  return manager && manager.name !== name ? sampleId('staff', company, manager.name) : undefined;
}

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

export function snapshotOf({ id, name, mobile, sex, avatar, avatarColor, companyId }: Staff & { id: string }) {
  return { id, name, mobile, sex, avatar, avatarColor, companyId } satisfies StaffSnapshot;
}

/** The memberships in whose companies an account may sign in. */
export function usableStaffs(db: Database, accountId: string): Row<Staff>[] {
  return db
    .table(staffs)
    .find({ where: { accountId, status: EStaffStatus.ACTIVE } })
    .filter(({ companyId }) => db.table(companies).get(companyId)?.allowLogin === EAllowLogin.ALLOWED);
}
