/*
 * Turns each entry of the people list into a staff record, and derives the travel policy and the
 * manager from the order of that list. Someone in several companies has one staff record in each,
 * but a single account, because the account id is made from the name alone.
 */
import { EStaffStatus } from '@models/staff/staff.enums';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { staffs } from '../tables/staffs';
import { people } from './people';
import { ridePolicyOf } from './ride-policies';

/** These colours are dark enough for the white name in an avatar. */
const avatarColors = ['#2f6fc4', '#a85f00', '#23804a', '#c2492f', '#7460b0', '#177e77'];

/**
 * The position in the whole list spreads dates, colours and points. Regular staff joined at least
 * 60 days ago, so those who left 30 days ago did so after joining. The expression for `letter`
 * keeps the first letter of each syllable: "shen zhi yuan" becomes "szy".
 */
export const staffSamples = samplesOf(staffs, () =>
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
    carLimit: ridePolicyOf[name] ? 200 : undefined,
    managerId: managerOf(name, company, department),
    isNeedChangePwd: isInvited || name === '陈思雨',
    balancePoints: 100 + at * 10,
  })),
);

/**
 * The results are keys of the offered travel policies, because the policy's id is made from them.
 * 沈知远 gets 高管 in the company he owns, but 标准 in the others, where he is neither first in the
 * company nor in his department.
 */
function policyOf(name: string, company: string, department: string): string {
  const colleagues = people.filter((person) => person.company === company);
  if (colleagues[0].name === name) return '高管';
  return colleagues.find((person) => person.department === department)?.name === name ? '经理' : '标准';
}

/** Heads of departments report to the first person of the company. */
function managerOf(name: string, company: string, department: string): string | undefined {
  const colleagues = people.filter((person) => person.company === company);
  const head = colleagues.find((person) => person.department === department);
  const manager = head?.name === name ? colleagues[0] : head;
  // 林晓舟 reports to 周明轩, and he, as a head, to 沈知远. The owner would be his own manager, so he gets
  // none.
  return manager && manager.name !== name ? sampleId('staff', company, manager.name) : undefined;
}
