import {
  EAccountOwnerType,
  type ESex,
  Field,
  KindOf,
  ModelRegistry,
  RemoteCall,
  ResolveRef,
  Table,
  TableExtends,
  Types,
  type Values,
} from '@api/model';

import { Account } from '../staff/account';
import { type Agency } from './agency';

/** Somebody who works for an agency, with the account of the same id. */
@TableExtends(Account, 'account')
@Table(ModelRegistry.agencyUser, 'agency.AgencyUser')
export class AgencyUser extends KindOf<Account>() {
  declare $parents: { account: Account };

  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.STRING }) name!: string;
  @Field({ type: Types.INTEGER }) sex?: ESex | null;
  @Field({ type: Types.STRING }) avatar?: string | null;
  @Field({ type: Types.INTEGER }) roleId?: number | null;
  agencyId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.agency) agency?: Agency | null;

  /** The account is made with it, as one of an agency. */
  static create(values: Partial<AgencyUser> = {}): AgencyUser {
    return ModelRegistry.agencyUser.create({ type: EAccountOwnerType.AGENCY, ...values });
  }

  @RemoteCall() getProjects!: (params: Values) => Promise<unknown>;
  @RemoteCall() getProjectByName!: (params: Values) => Promise<unknown>;
  @RemoteCall() findCompanies!: (params: Values) => Promise<unknown>;
  @RemoteCall() addCompanyCoin!: (companyId: string, coins: number, remark: string) => Promise<unknown>;
  @RemoteCall() addStaffCoin!: (params: Values) => Promise<unknown>;
  @RemoteCall() configPreference!: (companyId: string, preference: Values, options: Values) => Promise<unknown>;
  @RemoteCall() getReferrer!: (companyId: string) => Promise<unknown>;
  @RemoteCall() getStaffMobile!: (staffId: string) => Promise<unknown>;
  @RemoteCall() getTripPlans!: (params: Values) => Promise<unknown>;
}
