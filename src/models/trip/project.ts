import {
  Create,
  type Creates,
  Field,
  ModelObject,
  ModelRegistry,
  type Pager,
  type Query,
  RemoteCall,
  RemoteLookup,
  ResolveRef,
  Table,
  Types,
  type Values,
} from '@api/model';

import { type Staff } from '../staff/staff';
import { EProjectStatus } from './trip.enums';
import { type TripPlan } from './trip-plan';

/** A project that can pay for trips, like a department. */
@Table(ModelRegistry.project, 'tripPlan.Project')
export class Project extends ModelObject {
  /**
   * Has no default, unlike the ids of `ProjectStaff` and `TripDetailInvoice`, so this field
   * doesn't generate one.
   */
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.UUID }) companyId!: string;
  /** A staff id. */
  @Field({ type: Types.UUID }) createUser?: string | null;
  @Field({ type: Types.STRING }) code?: string | null;
  @Field({ type: Types.STRING }) name!: string;
  @Field({ type: Types.INTEGER }) weight?: number | null;
  @Field({ type: Types.STRING }) projectNo?: string | null;
  managerId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) manager?: Staff | null;
  @Field({ type: Types.DATE }) beginDate?: Date | null;
  @Field({ type: Types.DATE }) endDate?: Date | null;
  @Field({ type: Types.INTEGER, defaultValue: EProjectStatus.NEW_CREATE }) status!: EProjectStatus;

  @Create() static create: Creates<Project>;

  /**
   * Resolves to a pager and not to a plain array.
   */
  @RemoteLookup() getTripPlans!: (query: Query) => Promise<Pager<TripPlan>>;
  /**
   * The result is `unknown`, so callers must narrow or cast it before they read from it.
   */
  @RemoteLookup() getAuditSheets!: (query: Query) => Promise<unknown>;
  @RemoteCall() addStaff!: (params: Values) => Promise<unknown>;
  @RemoteCall() removeStaff!: (params: Values) => Promise<unknown>;
  @RemoteLookup() getStaffs!: () => Promise<Pager<Staff>>;
  @RemoteCall() stopProject!: () => Promise<unknown>;
  @RemoteCall() startProject!: () => Promise<unknown>;
  @RemoteLookup() getCostCenter!: () => Promise<unknown>;
  @RemoteLookup() getPlanBudget!: () => Promise<unknown>;
  /**
   * Takes a list, while the other calls in this class take one object or nothing.
   */
  @RemoteCall() setBudgetCollectionInfo!: (info: unknown[]) => Promise<unknown>;
  @RemoteLookup() getCollectedBudget!: () => Promise<unknown>;
  @RemoteCall() updateCostCenterBudget!: (params: Values) => Promise<unknown>;
  @RemoteCall() sendReport!: (params: Values) => Promise<unknown>;
}
