import {
  Create,
  type Creates,
  type DestroyOptions,
  Field,
  ModelObject,
  ModelRegistry,
  type Pager,
  type Query,
  RemoteLookup,
  Table,
  Types,
  UUIDV1,
} from '@api/model';

import { type Company } from '../company/company';
import { type TripPlan } from '../trip/trip-plan';
import { type AgencyUser } from './agency-user';
import { EAgencyStatus } from './agency.enums';

/** A travel agency that manages the trips of client companies. */
@Table(ModelRegistry.agency, 'agency.Agency')
export class Agency extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(10), defaultValue: '' }) agencyNo!: string;
  @Field({ type: Types.UUID }) createUser?: string | null;
  @Field({ type: Types.STRING(100), defaultValue: '' }) name!: string;
  @Field({ type: Types.TEXT, defaultValue: '' }) description!: string;
  @Field({ type: Types.INTEGER, defaultValue: EAgencyStatus.UN_ACTIVE }) status!: EAgencyStatus;
  @Field({ type: Types.STRING(30), defaultValue: '' }) email!: string;
  @Field({ type: Types.STRING(15), defaultValue: '' }) mobile!: string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) companyNum!: number;
  @Field({ type: Types.STRING, defaultValue: '' }) remark!: string;

  @Create() static create: Creates<Agency>;

  @RemoteLookup() getOperateLogs!: () => Promise<unknown>;

  /** Without a server (`isLocal`), nothing else deletes the agency's users. */
  override async destroy(options?: DestroyOptions): Promise<void> {
    if (this.isLocal) {
      const users = await ModelRegistry.agencyUser.find({ where: { agencyId: this.id } });
      await Promise.all(users.map((user) => user?.destroy(options)));
    }
    await super.destroy(options);
  }

  getCompanys(): Promise<Pager<Company>> {
    return ModelRegistry.company.find({ where: { agencyId: this.id } });
  }

  // Nothing in the app uses this yet.
  /** Searches the users of all agencies, not only of this one. */
  getUsers(query: Query): Promise<Pager<AgencyUser>> {
    return ModelRegistry.agencyUser.find(query);
  }

  /** Without a company in `query.where`, adds the agency's first 20 companies to the caller's `query`. */
  async getTripPlans(query: Query): Promise<Pager<TripPlan>> {
    query.where ??= {};
    if (!query.where['companyId']) {
      const companies = await this.getCompanys();
      query.where['companyId'] = { $in: companies.flatMap((company) => company?.id ?? []) };
    }
    return ModelRegistry.tripPlan.find(query);
  }
}
