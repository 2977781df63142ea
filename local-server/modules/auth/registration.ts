import { ERR } from '@api/errors';
import { EDepartmentStatus } from '@models/company/company.enums';
import { EStaffRole, EStaffStatus } from '@models/staff/staff.enums';
import { CheckMobile } from '@shared/checks';
import { open, type Operations } from '../../access/operations';
import { type Database, type Row } from '../../core/database';
import { accountOf, checkPassword, createAccount } from '../../rules/accounts';
import { proveMobile, useCheckCode, useProof } from '../../rules/check-codes';
import { createCompany } from '../../rules/companies';
import { openCostCenterFor } from '../../rules/cost-centers';
import { invitationDetails, isInviting } from '../../rules/invitations';
import { join } from '../../rules/joining';
import { noNeedApproveUsers } from '../../tables/company-records';
import { departments } from '../../tables/departments';
import { type Staff, staffs } from '../../tables/staffs';

interface TypedCode {
  mobile: string;
  msgCode: string;
  msgTicket: string;
}

/** The data for the last step of joining a company. `msgTicket` comes from `inviteStaffone`. */
interface Joining {
  mobile: string;
  name: string;
  companyId: string;
  msgTicket: string;
}

export default {
  checkEmailAndMobile: open(({ db }, { mobile }: { mobile: string }) => {
    if (!CheckMobile(mobile)) throw ERR.MOBILE_NOT_CORRECT();
    if (accountOf(db, mobile)) throw ERR.MOBILE_HAS_REGISTRY();
    return true;
  }),

  /** The person who registers becomes the company's owner. */
  registerCompany: open(
    ({ db }, { pwd, name, userName, ...code }: TypedCode & { pwd: string; name: string; userName: string }) => {
      if (!name) throw ERR.INVALID_ARGUMENT('name');
      checkPassword(pwd);
      if (!useCheckCode(db, code)) throw ERR.CODE_ERROR();
      const account = createAccount(db, code.mobile, pwd);
      const { id: companyId } = createCompany(db, name, code.mobile);
      const root = { name, companyId, isDefault: true, parentId: null, status: EDepartmentStatus.NORMAL };
      const department = db.table(departments).create(root);
      openCostCenterFor(db, department);
      const owner = join(db, companyId, account.id, { name: userName, roleId: EStaffRole.OWNER });
      db.table(departments).update(department.id, { managerId: owner.id });
      // Nobody in the company could approve the founder's trips, so they need no approval.
      db.table(noNeedApproveUsers).create({ companyId, staffId: owner.id, name: userName, mobile: code.mobile });
      return true;
    },
  ),

  checkInvitedLink: open(({ db }, link: { linkId: string; sign: string; timestamp: string }) =>
    invitationDetails(db, link),
  ),

  /** For a number with an account, the reply contains `staff`, even if this person is in no company now. */
  inviteStaffone: open(({ db }, code: TypedCode) => {
    if (!useCheckCode(db, code)) throw ERR.CODE_ERROR();
    const { mobile } = code;
    const account = accountOf(db, mobile);
    return { ticket: proveMobile(db, mobile), mobile, ...(account && { staff: personOf(db, account.id) }) };
  }),

  invitedNewStaffRegister: open(
    ({ db }, { pwd, sex, avatarColor, ...joining }: Joining & { pwd: string; sex: number; avatarColor: string }) => {
      const { mobile, name, companyId } = joining;
      if (!isInviting(db, companyId)) throw ERR.INVITED_URL_INVALID();
      checkPassword(pwd);
      if (!useProof(db, joining)) throw ERR.CODE_ERROR();
      return join(db, companyId, createAccount(db, mobile, pwd).id, { name, sex, avatarColor });
    },
  ),

  joinAnCompany: open(({ db }, { sex, ...joining }: Joining & { sex: '男' | '女' }) => {
    const { mobile, name, companyId } = joining;
    if (!isInviting(db, companyId)) throw ERR.INVITED_URL_INVALID();
    if (!useProof(db, joining)) throw ERR.CODE_ERROR();
    const account = accountOf(db, mobile);
    if (!account) throw ERR.ACCOUNT_NOT_EXIST();
    const isMember = !!db.table(staffs).first({ companyId, accountId: account.id });
    // The mobile number replaces a missing name in colleagues' lists.
    if (!isMember) join(db, companyId, account.id, { name: name || mobile, sex: sex === '男' ? 1 : 2 });
    return { inCompany: true };
  }),
} satisfies Operations;

/**
 * The person's data in their present company, or else in one that they have left. Empty without a company. An
 * invitation only counts for people who have never been in a company, because it may be for somebody else.
 */
function personOf(db: Database, accountId: string): Pick<Staff, 'name' | 'sex'> {
  const certainty = ({ status, deletedAt }: Row<Staff>) =>
    (status === EStaffStatus.ACTIVE ? 2 : 0) + (deletedAt ? 0 : 1);
  const [known] = db
    .table(staffs)
    .find({ where: { accountId }, paranoid: false })
    .filter(certainty)
    .reverse()
    .sort((a, b) => certainty(b) - certainty(a));
  return { name: known?.name ?? '', sex: known?.sex ?? 0 };
}
