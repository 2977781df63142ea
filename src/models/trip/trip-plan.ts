import {
  Create,
  type Creates,
  EModifyStatus,
  Field,
  ModelObject,
  ModelRegistry,
  type Pager,
  type Query,
  Reference,
  RemoteCall,
  RemoteLookup,
  Table,
  TableIndex,
  Types,
  UUIDV1,
  type Values,
} from '@api/model';
import { API } from '@api/rpc/client';
import { asRecord } from '@shared/as-record';
import { now } from '@shared/dates';

import { type Company } from '../company/company';
import { type Staff } from '../staff/staff';
import { EAuditStatus } from './invoice.enums';
import { type AnyTripDetail } from './trip-detail';
import { type TripPlanLog } from './trip-plan-log';
import { type TripQuery } from './trip-query';
import { EExistStatus, EPlanStatus, ETripDetailStatus, ETripType } from './trip.enums';

/** An approved trip. */
@TableIndex('accountId')
@Table(ModelRegistry.tripPlan, 'tripPlan.TripPlan')
export class TripPlan extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) planNo!: string;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isInvoiceUpload!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isCommit!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isNeedTraffic!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: true }) isRoundTrip!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isNeedHotel!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isSpecialApprove!: boolean;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) saved!: number;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) reward!: number;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) companySaved!: number;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isSettled!: boolean;
  @Field({ type: Types.TEXT, defaultValue: '' }) specialApproveRemark!: string;
  @Field({ type: Types.TEXT, defaultValue: '' }) cancelRemark!: string;
  @Field({ type: Types.JSONB }) query?: TripQuery;
  /** City codes in travel order, as a list or as JSON text. */
  @Field({ type: Types.JSONB }) arrivalCityCodes?: string[] | string;
  @Field({ type: Types.STRING, defaultValue: '' }) title!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) description!: string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) status!: EPlanStatus;
  /** 1 after the traveller has seen that the plan needs invoices. */
  @Field({ type: Types.INTEGER }) readNumber?: number | null;

  /** City names for the screens. */
  @Field({ type: Types.STRING, defaultValue: '' }) deptCity!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) arrivalCity!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) deptCityCode!: string;
  /** Code of the city to which the travellers return. `arrivalCity` is their last destination. */
  @Field({ type: Types.STRING, defaultValue: '' }) arrivalCityCode!: string;

  @Field({ type: Types.DATE }) startAt?: Date | null;
  @Field({ type: Types.DATE }) backAt?: Date | null;
  @Field({ type: Types.DATE }) allInvoicesPassTime?: Date | null;

  /** In yuan, for all travellers together. */
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) budget!: number;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) expenditure!: number;
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) personalExpenditure!: number | string;
  @Field({ type: Types.JSONB }) expendInfo?: unknown;

  @Field({ type: Types.INTEGER, defaultValue: EAuditStatus.NO_NEED_AUDIT }) auditStatus!: EAuditStatus;
  /** The staff member who checks the invoices. */
  @Field({ type: Types.STRING }) auditUser?: string | null;
  @Field({ type: Types.JSONB }) auditUserSnapshot?: unknown;
  @Field({ type: Types.STRING, defaultValue: '' }) auditRemark!: string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) score!: number;
  @Field({ type: Types.DATE }) expireAt?: Date | null;
  @Field({ type: Types.STRING, defaultValue: '' }) remark!: string;
  @Field({ type: Types.DATE }) commitTime?: Date | null;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) originalBudget!: number;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isFinalBudget!: boolean;
  @Field({ type: Types.DATE }) finalBudgetCreateAt?: Date | null;

  /** Staff ids of the travellers. */
  @Field({ type: Types.JSONB, defaultValue: () => [] }) staffList!: string[];
  /** Numbers of the orders for the plan, as a list or as JSON text. */
  @Field({ type: Types.JSONB, defaultValue: () => [] }) orderNoes!: string[] | string;
  /** The travellers' data from when the plan was made. */
  @Field({ type: Types.JSONB }) staffListSnapshot?: Partial<Staff>[] | null;
  @Field({ type: Types.JSONB, defaultValue: () => [] }) linkmanList!: unknown[];

  @Field({ type: Types.UUID }) costCenterId?: string | null;
  /** The cost centre that pays for the trip. */
  @Field({ type: Types.UUID }) newCostCenterId?: string | null;
  @Field({ type: Types.UUID }) projectId?: string | null;
  /** Staff id of the applicant, not an account id. */
  @Field({ type: Types.UUID }) accountId!: string;
  @Field({ type: Types.JSONB }) submitterSnapshot?: Partial<Staff> | null;
  /** 0 hides the plan in the home page's list of plans that need invoices. */
  @Field({ type: Types.INTEGER, defaultValue: 1 }) displayStatus!: number;
  companyId!: string;

  @Reference({ type: Types.UUID })
  async getCompany(id?: string): Promise<Company | null | undefined> {
    return ModelRegistry.company.get(id);
  }

  /** `Reference` provides the implementation, which stores the company's id. */
  setCompany(_company: Company): void {}

  /** Only set if the plan results from a modification. */
  @Field({ type: Types.UUID }) oldId?: string | null;
  @Field({ type: Types.UUID }) approveId?: string | null;
  /** The staff member to whom the plan belongs. */
  @Field({ type: Types.UUID }) belongTo?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: EModifyStatus.NORMAL }) modifyStatus!: EModifyStatus;
  @Field({ type: Types.STRING }) modifyReason?: string | null;
  @Field({ type: Types.STRING, defaultValue: '' }) serialNumber!: string;

  @Create() static create: Creates<TripPlan>;

  constructor(target?: Values) {
    super(typeof target?.['query'] === 'string' ? { ...target, query: asRecord(target['query']) } : target);
  }

  // Nothing in the app uses this yet.
  getOutTrip(): Promise<Pager<AnyTripDetail>> {
    return this.detailsOfType(ETripType.OUT_TRIP);
  }

  // Nothing in the app uses this yet.
  getBackTrip(): Promise<Pager<AnyTripDetail>> {
    return this.detailsOfType(ETripType.BACK_TRIP);
  }

  // Nothing in the app uses this yet.
  getHotel(): Promise<Pager<AnyTripDetail>> {
    return this.detailsOfType(ETripType.HOTEL);
  }

  /** The items, oldest first unless the query has another order. Deleted items are only included with `all`. */
  getTripDetails(query: Query & { all?: boolean } = {}): Promise<Pager<AnyTripDetail>> {
    return findDetails(this.ofDetails(query));
  }

  /** For callers that load the items one by one, so that one failure doesn't lose the others. */
  getDetailIds(query: Query & { all?: boolean } = {}): Promise<string[]> {
    return ModelRegistry.tripDetail.allIds(this.ofDetails(query));
  }

  /** Faster than `getTripDetails`, because the records of the subtypes aren't loaded. */
  async getCosts(): Promise<Pick<AnyTripDetail, 'type' | 'expenditure'>[]> {
    const store = ModelRegistry.tripDetail;
    const where = { tripPlanId: this.id, existStatus: { $ne: EExistStatus.DELETED } };
    const ids = await store.allIds({ where });
    const details = await Promise.all(ids.map((id) => store.get(id, { notRetChild: true })));
    return details.filter((detail) => !!detail);
  }

  // Nothing in the app uses this yet.
  getLogs(query: Query = {}): Promise<Pager<TripPlanLog>> {
    query.where ??= {};
    query.where['tripPlanId'] = this.id;
    return ModelRegistry.tripPlanLog.find(query);
  }

  async cancel(options?: { remark?: string }): Promise<unknown> {
    const remark = options?.remark;
    return API.module('tripPlan').cancelTripPlan(remark ? { id: this.id, remark } : { id: this.id });
  }

  // Nothing in the app uses this yet.
  /** Submits the plan for reimbursement. */
  async commit(): Promise<unknown> {
    return API.module('tripPlan').commitTripPlan({ id: this.id, staffId: this.accountId });
  }

  // Nothing in the app uses this yet.
  async getOddBudget(): Promise<unknown> {
    return API.module('tripPlan').getOddBudget({ id: this.id });
  }

  @RemoteCall() modifyTripPlan!: (params: Values) => Promise<unknown>;
  @RemoteLookup() getTripInvoices!: () => Promise<unknown>;

  // Nothing in the app uses this yet.
  /**
   * Updates the plan's state from its items. Perhaps by mistake, it checks the invoices before `backAt`, and the
   * bookings afterwards.
   */
  async checkTripStatus(): Promise<void> {
    const plan = await ModelRegistry.tripPlan.get(this.id);
    if (!plan) throw new Error(`trip plan ${this.id} can't be fetched`);
    const away = !!plan.backAt && plan.backAt > now().toDate();
    const unfinished = away
      ? [ETripDetailStatus.WAIT_UPLOAD, ETripDetailStatus.AUDIT_NOT_PASS]
      : [ETripDetailStatus.WAIT_RESERVE, ETripDetailStatus.WAIT_TICKET];
    if ((await plan.getTripDetails({ where: { status: { $in: unfinished } } })).length) return;
    if (away) plan.auditStatus = EAuditStatus.WAIT_COMMIT;
    else plan.status = EPlanStatus.RESERVED;
    await plan.save();
  }

  private ofDetails(query: Query & { all?: boolean }): Query {
    query.where ??= {};
    query.order ??= [['created_at', 'asc']];
    query.where['tripPlanId'] = this.id;
    if (!query.all) query.where['existStatus'] = { $ne: EExistStatus.DELETED };
    return query;
  }

  private detailsOfType(type: ETripType): Promise<Pager<AnyTripDetail>> {
    return findDetails({ where: { tripPlanId: this.id, type } });
  }
}

/** The store's type is `TripDetail`, but it returns objects of the subtypes. */
function findDetails(query: Query): Promise<Pager<AnyTripDetail>> {
  return ModelRegistry.tripDetail.find(query) as unknown as Promise<Pager<AnyTripDetail>>;
}
