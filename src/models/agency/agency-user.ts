/*
 * Joins an agency employee's own fields with those of the login account, so that callers read and
 * change both through one object. If `name` and `mobile` change, for example, a single `save`
 * sends both in one update, and the account record shows the new number.
 */
import {
  EAccountOwnerType,
  type ESex,
  Field,
  KindOf,
  ModelRegistry,
  RemoteCall,
  RemoteLookup,
  ResolveRef,
  Table,
  TableExtends,
  Types,
  type Values,
} from '@api/model';

import { Account } from '../staff/account';
import { type Agency } from './agency';

/** An employee of a travel agency. The login account has the same id. */
@TableExtends(Account, 'account')
@Table(ModelRegistry.agencyUser, 'agency.AgencyUser')
export class AgencyUser extends KindOf<Account>() {
  declare $parents: { account: Account };

  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.STRING }) name!: string;
  @Field({ type: Types.INTEGER }) sex?: ESex | null;
  @Field({ type: Types.STRING }) avatar?: string | null;
  @Field({ type: Types.INTEGER }) roleId?: number | null;
  /**
   * The id behind `agency`: with 'a' here, `agency` is the agency whose id is 'a'.
   */
  agencyId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.agency) agency?: Agency | null;

  /** Saving the new agency user also creates a login account. `type` is for that account. */
  static create(values: Partial<AgencyUser> = {}): AgencyUser {
    // `values` comes last, so a `type` from the caller replaces `AGENCY`.
    return ModelRegistry.agencyUser.create({ type: EAccountOwnerType.AGENCY, ...values });
  }

  /**
   * These methods have no bodies because their decorators supply them. Reading methods use
   * `RemoteLookup`, and those that add coins or set preferences use `RemoteCall`.
   */
  @RemoteLookup() getProjects!: (params: Values) => Promise<unknown>;
  @RemoteLookup() getProjectByName!: (params: Values) => Promise<unknown>;
  @RemoteLookup() findCompanies!: (params: Values) => Promise<unknown>;
  @RemoteCall() addCompanyCoin!: (companyId: string, coins: number, remark: string) => Promise<unknown>;
  @RemoteCall() addStaffCoin!: (params: Values) => Promise<unknown>;
  @RemoteCall() configPreference!: (companyId: string, preference: Values, options: Values) => Promise<unknown>;
  @RemoteLookup() getReferrer!: (companyId: string) => Promise<unknown>;
  @RemoteLookup() getStaffMobile!: (staffId: string) => Promise<unknown>;
  @RemoteLookup() getTripPlans!: (params: Values) => Promise<unknown>;
}
