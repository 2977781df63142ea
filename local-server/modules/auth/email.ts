import { ERR } from '@api/errors';
import { open, type Operations } from '../../access/operations';
import { accountOf } from '../../rules/accounts';
import { mailActivation } from '../../rules/mails';
import { isGenuine, isPermitted, type Permission } from '../../rules/permissions';
import { accounts } from '../../tables/accounts';
import { staffs } from '../../tables/staffs';

export default {
  /** The request contains the e-mail address, or the expired activation link. */
  reSendActiveLink: open(({ db }, request: { email: string } | (Permission & { version: 2 })) => {
    if ('email' in request) {
      const account = accountOf(db, request.email);
      if (!account) throw ERR.EMAIL_NOT_REGISTRY();
      return mailActivation(db, account.id);
    }
    if (!isGenuine(db, 'activateEmail', request)) throw ERR.ACTIVE_URL_INVALID();
    return mailActivation(db, request.accountId);
  }),

  activeByEmail: open(({ db }, link: Permission) => {
    if (!isPermitted(db, 'activateEmail', link)) throw ERR.ACTIVE_URL_INVALID();
    const { accountId } = link;
    for (const { id } of db.table(staffs).find({ where: { accountId } })) {
      db.table(staffs).update(id, { isValidateEmail: true });
    }
    return db.table(accounts).update(accountId, { isValidateEmail: true });
  }),
} satisfies Operations;
