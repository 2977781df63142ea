import { ERR } from '@api/errors';
import { ESex } from '@api/model/enums';
import { type Department } from '@models/company/department';
import { type TravelPolicy } from '@models/company/travel-policy';
import { EStaffRole } from '@models/staff/staff.enums';
import { CheckEmail, CheckMobile, CheckUsername, withMiddleDots } from '@shared/checks';

/** What is entered about a staff member. Nothing of it reaches the shared record before it is saved. */
export interface StaffForm {
  name: string;
  mobile: string;
  email: string;
  sex: ESex;
  roleId: EStaffRole;
  policy?: TravelPolicy | null;
  departments: Department[];
  /** Of a new member. */
  avatarColor?: string;
}

type Contact = Pick<StaffForm, 'name' | 'mobile' | 'email'>;

export const emptyForm = (): StaffForm => ({
  name: '',
  mobile: '',
  email: '',
  sex: ESex.UNIDENTIFIED,
  roleId: EStaffRole.COMMON,
  departments: [],
});

/** A copy to be saved, which later entries leave alone: number and address without blanks, the name as documents have it. */
export function tidied(form: StaffForm): StaffForm {
  const [mobile, email] = [form.mobile, form.email].map((text) => text.replace(/\s/g, ''));
  return { ...form, name: withMiddleDots(form.name), mobile, email };
}

/**
 * The first thing that is wrong with a tidied form. What it has kept from the record that is edited may be as it is: a
 * name that is long already, or a missing number, which only the colleague can enter.
 */
export function complaintAbout({ name, mobile, email }: Contact, kept?: Contact): string | undefined {
  if (!name) return '姓名不能为空';
  if (name !== kept?.name && !CheckUsername(name)) return '姓名格式不符合要求，请重新输入';
  if (mobile !== kept?.mobile) {
    if (!mobile) return ERR.MOBILE_EMPTY.msg;
    if (!CheckMobile(mobile)) return ERR.MOBILE_NOT_CORRECT.msg;
  }
  return email && email !== kept?.email && !CheckEmail(email) ? '邮箱格式不正确' : undefined;
}
