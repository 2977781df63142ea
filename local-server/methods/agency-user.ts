/*
 * Lets a travel agency's user look up the data of client companies and top up their coins. Each
 * method passes through `clientIds`, which checks the login and lists the companies with the
 * user's `agencyId`. List queries put these ids into their `where`, while methods for one company
 * or staff member go through `client` or `clientStaff`, which throw if the company isn't in the
 * list. The coin methods make these checks first, then change the coins and write a log entry
 * last, so a refused call leaves no entry.
 */
import { tradeType } from '@api/model/enums';
import { ERR } from '@api/errors';
import { EAgencyOperateType } from '@models/agency/agency.enums';
import { type Context } from '../access/context';
import { type Row } from '../core/database';
import { type Methods } from '../access/operations';
import { type Query } from '../core/query';
import { changeCoins } from '../rules/coins';
import { type AgencyOperateLog, agencyOperateLogs, type AgencyUser } from '../tables/agencies';
import { companies } from '../tables/companies';
import { projects } from '../tables/projects';
import { staffs } from '../tables/staffs';
import { tripPlans } from '../tables/trips/plans';

type User = Row<AgencyUser>;

/** Agency users see and change only the data of companies that their agency looks after. */
export default {
  // `id` comes last, so an `id` filter in the query can't widen the list beyond the agency's
  // companies.
  findCompanies: (context, user, query: Query = {}) =>
    context.db.table(companies).page({ ...query, where: { ...query.where, id: clientIds(context, user) } }),

  // `$and` keeps a `companyId` filter from the query next to the agency's own. If both were spread
  // into one object, one would overwrite the other, and a query for a single client would return
  // the projects of all of them.
  getProjects: (context, user, query: Query = {}) =>
    context.db.table(projects).page({ ...query, where: { $and: [{ ...query.where }, ofClients(context, user)] } }),

  getProjectByName: (context, user, { name }: { name: string }) =>
    context.db.table(projects).first({ name, ...ofClients(context, user) }) ?? null,

  getTripPlans: (context, user, query: Query = {}) =>
    context.db.table(tripPlans).page({ ...query, where: { $and: [{ ...query.where }, ofClients(context, user)] } }),

  getStaffMobile: (context, user, staffId: string) => clientStaff(context, user, staffId).mobile ?? null,

  /** The company's contact person. */
  getReferrer(context, user, companyId: string) {
    // The contact person is the staff member whose mobile number is the company's own. Without
    // such a staff member, the result is null.
    const { mobile } = context.db.table(companies).need(client(context, user, companyId));
    return context.db.table(staffs).first({ companyId, mobile }) ?? null;
  },

  addCompanyCoin(context, user, companyId: string, coins: number, remark: string) {
    // Called only because it throws for a company that isn't a client. It must stay before
    // `changeCoins`.
    client(context, user, companyId);
    changeCoins(context.db, companyId, tradeType.TOPUP, amountOf(coins), remark);
    return log(context, user, { type: EAgencyOperateType.ADD_COMPANY_COIN, companyId, remark });
  },

  addStaffCoin(context, user, { staffId, coins, remark = '' }: { staffId: string; coins: number; remark?: string }) {
    // The coins go to the person's account, but the log names the staff member and the company. A
    // staff member without an account can't receive coins.
    const { accountId, companyId } = clientStaff(context, user, staffId);
    if (!accountId) throw ERR.INVALID_ARGUMENT('staffId');
    changeCoins(context.db, accountId, tradeType.TOPUP, amountOf(coins), remark);
    return log(context, user, { type: EAgencyOperateType.ADD_STAFF_COIN, companyId, staffId, remark });
  },

  /** With `reset`, removes the company's earlier booking preferences. */
  configPreference(context, user, companyId: string, preference: object, options: { reset?: boolean } = {}) {
    const store = context.db.table(companies);
    const { preference: known } = store.need(client(context, user, companyId));
    // The merge is shallow: with `{ a: 1, b: 2 }` known, a new `{ b: 3 }` gives `{ a: 1, b: 3 }`,
    // or just `{ b: 3 }` with `reset`. A nested object is replaced as a whole.
    return store.update(companyId, { preference: { ...(options.reset ? {} : known), ...preference } });
  },
} satisfies Methods<AgencyUser>;

/** The companies that the agency looks after. Throws if the caller isn't this user. */
function clientIds({ db, login }: Context, { id, agencyId }: User): string[] {
  // Knowing another user's id isn't enough: the record must belong to the account that is logged
  // in.
  if (login.accountId !== id) throw ERR.FORBIDDEN();
  return db
    .table(companies)
    .find({ where: { agencyId } })
    .map((company) => company.id);
}

const ofClients = (context: Context, user: User) => ({ companyId: clientIds(context, user) });

function client(context: Context, user: User, companyId: string): string {
  if (!clientIds(context, user).includes(companyId)) throw ERR.FORBIDDEN();
  return companyId;
}

function clientStaff(context: Context, user: User, staffId: string) {
  // The request names only the staff member, so the record must be loaded before its company can
  // be checked.
  const staff = context.db.table(staffs).need(staffId);
  client(context, user, staff.companyId);
  return staff;
}

function amountOf(coins: number): number {
  // Written as a negation so that NaN and undefined are refused too, as well as 0 and negative
  // numbers. `coins <= 0` would let them through.
  if (!(coins > 0)) throw ERR.INVALID_ARGUMENT('coins');
  return coins;
}

function log(
  { db }: Context,
  { id, agencyId }: User,
  entry: Pick<AgencyOperateLog, 'type' | 'companyId' | 'staffId' | 'remark'>,
) {
  return db.table(agencyOperateLogs).create({ agency_userId: id, agencyId, ...entry });
}
