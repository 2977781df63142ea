import { ERR } from '@api/errors';
import { ESex } from '@api/model/enums';
import { type Department } from '@models/company/department';
import { type TravelPolicy } from '@models/company/travel-policy';
import { EStaffRole } from '@models/staff/staff.enums';
import { CheckEmail, CheckMobile, CheckUsername, withMiddleDots } from '@shared/checks';

/** A copy, so the shared `Staff` record only changes when the user saves. */
export interface StaffForm {
  name: string;
  mobile: string;
  email: string;
  sex: ESex;
  roleId: EStaffRole;
  policy?: TravelPolicy | null;
  departments: Department[];
  /** Only for new staff. */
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

/** Writes names with the dot (·) that identity documents use. */
export function tidied(form: StaffForm): StaffForm {
  const [mobile, email] = [form.mobile, form.email].map((text) => text.replace(/\s/g, ''));
  return { ...form, name: withMiddleDots(form.name), mobile, email };
}

/**
 * The message for the first error in a form from `tidied()`. Values that are the same as in `kept` aren't checked: an
 * old name may be too long, and only the staff member can add a missing mobile number.
 */
export function problemWith({ name, mobile, email }: Contact, kept?: Contact): string | undefined {
  if (!name) return '姓名不能为空';
  if (name !== kept?.name && !CheckUsername(name)) return '姓名格式不符合要求，请重新输入';
  if (mobile !== kept?.mobile) {
    if (!mobile) return ERR.MOBILE_EMPTY.msg;
    if (!CheckMobile(mobile)) return ERR.MOBILE_NOT_CORRECT.msg;
  }
  return email && email !== kept?.email && !CheckEmail(email) ? '邮箱格式不正确' : undefined;
}
