import { EAccountOwnerType } from '@api/model/enums';
import { ERR } from '@api/errors';
import { ownFields } from '../access/guarded';
import { type Database } from '../core/database';
import { type Operations } from '../access/operations';
import { accountOf, setPassword } from '../rules/accounts';

type Values = Record<string, unknown>;

const fields = ['name', 'sex', 'avatar', 'roleId', 'agencyId'];

/** An agency user is an `AgencyUser` and an `Account` with the same id. The app sends the fields of both together. */
function split(values: Values): { user: Values; account: Values } {
  const entries = Object.entries(ownFields(values));
  return {
    user: Object.fromEntries(entries.filter(([name]) => fields.includes(name))),
    account: Object.fromEntries(entries.filter(([name]) => !fields.includes(name))),
  };
}

/** People sign in with their mobile number or e-mail address, so only one account can have it. */
function checkContacts(db: Database, { mobile, email }: Values, id?: string): void {
  const isOthers = (name: unknown) => !!name && (accountOf(db, String(name))?.id ?? id) !== id;
  if (isOthers(mobile)) throw ERR.MOBILE_HAS_REGISTRY();
  if (isOthers(email)) throw ERR.EMAIL_HAS_REGISTRY();
}

export default {
  createAgencyUser({ db, guarded, login }, values: Values) {
    const { user, account } = split(values);
    const colleague = guarded('AgencyUser').get(login.accountId);
    if (!colleague) throw ERR.FORBIDDEN();
    checkContacts(db, account);
    const { id } = db.named('Account').create({ ...account, type: EAccountOwnerType.AGENCY });
    if (values['pwd']) setPassword(db, id, String(values['pwd']));
    return db.named('AgencyUser').create({ ...user, id, agencyId: colleague['agencyId'] });
  },

  updateAgencyUser({ db, guarded }, { id, ...changes }: Values & { id: string }) {
    const { user, account } = split(changes);
    const updated = guarded('AgencyUser').update(id, user);
    checkContacts(db, account, id);
    if (Object.keys(account).length) db.named('Account').update(id, account);
    return updated;
  },
} satisfies Operations;
