import { ERR } from '@api/errors';
import { companies, type Company } from '../tables/companies';
import { type Login, logins } from '../tables/logins';
import { type Staff, staffs } from '../tables/staffs';
import { usableStaffs } from './logins';
import { isManager } from './rights';
import { type Database, type Fields, type Row, type Store, type Table } from '../core/database';
import { Guarded } from './guarded';

/**
 * What an operation has at hand: the records, and who calls. Whoever reads `login`, `staff` or `company`
 * thereby refuses callers without a login.
 */
export class Context {
  private tokenId?: string;
  /** Of the staff record that the person acts as, when there is one. */
  staffId?: string;

  constructor(
    readonly db: Database,
    /** Sends an event to every app that listens to it. */
    readonly emit: (event: string, ...args: unknown[]) => void,
  ) {}

  /** Takes over a login whose signature was checked, and the staff record that the app wants to act as, if it may. */
  signIn(login: Row<Login>, staffId?: string | null): void {
    this.tokenId = login.id;
    const allowed = usableStaffs(this.db, login.accountId).map(({ id }) => id);
    this.staffId = [staffId, login.staffId, allowed[0]].find((id) => !!id && allowed.includes(id)) ?? undefined;
  }

  /** Makes another staff record of the same person the current one, here and at the next connection. */
  actAs(staffId: string): Row<Staff> | undefined {
    const { id, accountId } = this.login;
    const staff = usableStaffs(this.db, accountId).find((each) => each.id === staffId);
    if (!staff) return undefined;
    this.staffId = staffId;
    this.db.table(logins).update(id, { staffId });
    return staff;
  }

  get isSignedIn(): boolean {
    return !!this.db.table(logins).get(this.tokenId);
  }

  get login(): Row<Login> {
    const login = this.db.table(logins).get(this.tokenId);
    if (!login) throw ERR.NEED_LOGIN();
    return login;
  }

  /** The staff record that the person acts as. */
  get staff(): Row<Staff> {
    const staff = this.login && this.db.table(staffs).get(this.staffId);
    if (!staff) throw ERR.ACCOUNT_NOT_ALLOW_LOGIN();
    return staff;
  }

  /** The company that the person acts in. */
  get company(): Row<Company> {
    return this.db.table(companies).need(this.staff.companyId);
  }

  /** The person's staff record. Whoever reads it here refuses all but the company's owner and administrators. */
  get manager(): Row<Staff> {
    if (!isManager(this.staff)) throw ERR.FORBIDDEN();
    return this.staff;
  }

  /** A table, or that of an entity's name, as far as the caller may see and change it. `db` knows no such limits. */
  readonly guarded = <R extends object = Fields>(table: Table<R> | string): Guarded<R> =>
    typeof table === 'string'
      ? new Guarded(this, this.db.named(table) as unknown as Store<R>, table)
      : new Guarded(this, this.db.table(table), table.name);
}
