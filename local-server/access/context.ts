import { ERR } from '@api/errors';
import { companies, type Company } from '../tables/companies';
import { type Login, logins } from '../tables/logins';
import { type Staff, staffs } from '../tables/staffs';
import { usableStaffs } from './logins';
import { isManager } from './rights';
import { type Database, type Fields, type Row, type Store, type Table } from '../core/database';
import { Guarded } from './guarded';

/**
 * Gives an operation or a route the records and the caller. Reading `login`, `staff` or `company` throws if the caller
 * isn't signed in.
 */
export class Context {
  private tokenId?: string;
  /** The caller has a staff record in each of their companies. This one is current. */
  staffId?: string;

  constructor(
    readonly db: Database,
    /** Sends an event to every app that listens to it. */
    readonly emit: (event: string, ...args: unknown[]) => void,
  ) {}

  /**
   * Call this only after the login's signature was checked. If the account may not use the staff record `staffId`, the
   * server takes another record of the same person.
   */
  signIn(login: Row<Login>, staffId?: string | null): void {
    this.tokenId = login.id;
    const allowed = usableStaffs(this.db, login.accountId).map(({ id }) => id);
    this.staffId = [staffId, login.staffId, allowed[0]].find((id) => !!id && allowed.includes(id)) ?? undefined;
  }

  /** Switches to another of the caller's staff records, for this connection and later ones. */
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

  get staff(): Row<Staff> {
    const staff = this.login && this.db.table(staffs).get(this.staffId);
    if (!staff) throw ERR.ACCOUNT_NOT_ALLOW_LOGIN();
    return staff;
  }

  get company(): Row<Company> {
    return this.db.table(companies).need(this.staff.companyId);
  }

  /** Throws unless the caller is the company's owner or an administrator. */
  get manager(): Row<Staff> {
    if (!isManager(this.staff)) throw ERR.FORBIDDEN();
    return this.staff;
  }

  /**
   * A table, limited to what the caller may see and change. `db` has no such limits. `table` can be an entity's name.
   */
  readonly guarded = <R extends object = Fields>(table: Table<R> | string): Guarded<R> =>
    typeof table === 'string'
      ? new Guarded(this, this.db.named(table) as unknown as Store<R>, table)
      : new Guarded(this, this.db.table(table), table.name);
}
