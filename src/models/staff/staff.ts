import { ERR } from '@api/errors';
import {
  Create,
  type Creates,
  ESex,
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
  UUIDV1,
  type Values,
} from '@api/model';
import { API, getSession } from '@api/rpc/client';

import { type Approve } from '../approval/approve';
import { type TripApprove } from '../approval/trip-approve';
import { type Company } from '../company/company';
import { type Department } from '../company/department';
import { type TravelPolicy } from '../company/travel-policy';
import { type Notice } from '../notice/notice';
import { type Project } from '../trip/project';
import { type AnyTripDetail } from '../trip/trip-detail';
import { type TripPlan } from '../trip/trip-plan';
import { type EBudgetInfoType } from '../trip/trip.enums';
import { type CoinChange } from './coin-change';
import { type InvitedLink } from './invited-link';
import { EStaffRole, EStaffStatus } from './staff.enums';
import { type StaffSupplierInfo } from './staff-supplier-info';
import { type SupplierOrder } from './supplier-order';

/** A person's record in one company. Someone in several companies has one login account and several staff records. */
@Table(ModelRegistry.staff, 'staff.Staff')
export class Staff extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(50) }) name!: string;
  /** The name in Latin letters. `letter` holds its initials. Searches also look at these two fields. */
  @Field({ type: Types.STRING }) pinyin?: string | null;
  @Field({ type: Types.STRING }) letter?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: ESex.UNIDENTIFIED }) sex!: ESex;
  @Field({ type: Types.STRING(50) }) mobile!: string;
  @Field({ type: Types.STRING }) email?: string | null;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isValidateEmail!: boolean;
  /** The photo's file name on the server, or a complete web address. */
  @Field({ type: Types.STRING }) avatar?: string | null;
  @Field({ type: Types.STRING }) avatarColor?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: EStaffRole.COMMON }) roleId!: EStaffRole;
  @Field({ type: Types.INTEGER, defaultValue: EStaffStatus.INVITED }) status!: EStaffStatus;
  companyId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.company) company?: Company | null;
  /** Not set until the person has joined the company. */
  @Field({ type: Types.UUID }) accountId?: string | null;
  @Field({ type: Types.UUID }) travelPolicyId?: string | null;
  @Field({ type: Types.UUID }) ridePolicyId?: string | null;
  /** The highest price of a car ride, in yuan. */
  @Field({ type: Types.NUMERIC(15, 2) }) carLimit?: number | string | null;
  managerId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) manager?: Staff | null;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isNeedChangePwd!: boolean;
  /** The points that aren't exchanged for coins yet. */
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) balancePoints!: number | string;

  @Create() static create: Creates<Staff>;

  /**
   * The user's staff record, with its company. Undefined if nobody is logged in. Throws if the record can't be loaded.
   */
  static async getCurrent(): Promise<Staff | undefined> {
    const id = await this.getCurrentId();
    if (!id) return undefined;
    const staff = await ModelRegistry.staff.get(id);
    if (!staff) throw ERR.DATA_NOT_EXIST();
    return staff;
  }

  /** The id is known before the staff record is loaded. */
  static async getCurrentId(): Promise<string | undefined> {
    return getSession().staffId || (await signedInStaffId()) || undefined;
  }

  // Nothing in the app uses this yet.
  getTripPlanSave(): Promise<unknown> {
    return API.module('tripPlan').getTripPlanSave({ accountId: this.id });
  }

  // The next four methods add this staff member's id to the caller's object.

  modifyMobile(params: { mobile: string; pwd: string; msgCode: string; msgTicket: string }): Promise<unknown> {
    return API.module('staff').modifyMobile(Object.assign(params, { id: this.id }));
  }

  modifyEmail(params: { email: string; pwd: string }): Promise<unknown> {
    return API.module('staff').modifyEmail(Object.assign(params, { id: this.id }));
  }

  modifyPwd(params: { newPwd: string; pwd: string }): Promise<unknown> {
    return API.module('staff').modifyPwd(Object.assign(params, { id: this.id }));
  }

  /** Replaces the initial password. `accountId` is a staff id here. */
  activeByModifyPwd(params: { pwd: string; msgCode: string; msgTicket?: string }): Promise<unknown> {
    return API.module('auth').activeByModifyPwd(Object.assign(params, { accountId: this.id }));
  }

  /** Imports a supplier's orders into a trip item. */
  relateOrders(params: {
    detailId: string;
    orderIds: string[];
    supplierId: string;
  }): Promise<{ success: string[]; failed: string[] }> {
    return API.module('tripPlan').relateOrders(params);
  }

  /** This staff member's stored login for a supplier. */
  async getOneStaffSupplierInfo({ supplierId }: { supplierId: string }): Promise<StaffSupplierInfo | null> {
    const found = await ModelRegistry.staffSupplierInfo.find({ where: { staffId: this.id, supplierId } });
    return found[0] ?? null;
  }

  /** The orders that the staff member made on a supplier's website. */
  @RemoteLookup() getOrders!: (query: { supplierId: string }) => Promise<SupplierOrder[]>;
  @RemoteCall() checkStaffSupplierInfo!: (login: {
    supplierId: string;
    userName: string;
    pwd: string;
  }) => Promise<boolean>;

  /** Null if no travel policy is set. */
  @RemoteLookup() getTravelPolicy!: (travelPolicyId?: string | null) => Promise<TravelPolicy | null | undefined>;

  @RemoteLookup() getDepartments!: () => Promise<Department[]>;
  /** The names, joined with ",". */
  @RemoteLookup() getDepartmentsStr!: () => Promise<string>;
  @RemoteCall() addDepartment!: (departments: Department[]) => Promise<unknown>;
  @RemoteCall() updateStaffDepartment!: (departments: Department[]) => Promise<unknown>;
  /** Moves all staff members in `staffIds`, not only this one. */
  @RemoteCall() moveStaffsDepartment!: (move: {
    staffIds: string[];
    fromDepartmentId: string;
    departmentIds: string[];
  }) => Promise<unknown>;
  /**
   * Tells the server that an administrator has changed this record. `before` has the old values, `kind` the kind of
   * edit.
   */
  @RemoteCall() notifyUpdateStaff!: (before: Values, kind: number) => Promise<unknown>;

  /**
   * The number of approval requests on which this person must decide. The next two operations also include decided
   * requests.
   */
  @RemoteLookup() getWaitApproveTripNumber!: () => Promise<number>;
  @RemoteLookup() getTripApproveNumber!: (query: Query) => Promise<number>;
  @RemoteLookup() getTripApprovesByApproverUser!: (query: PageQuery) => Promise<TripApprove[]>;
  /** The approval requests that this staff member submitted. */
  @RemoteLookup() getApproves!: (query: PageQuery) => Promise<Approve[]>;
  @RemoteLookup() getApproveNumber!: (query: Query) => Promise<number>;
  /** A copy of the staff member's data, for approval requests. */
  @RemoteLookup() getStaffSnapshot!: () => Promise<Values>;
  /** Staff ids of the approvers that this staff member has chosen before, with the number of times. */
  @RemoteLookup() getUsuallyApprove!: () => Promise<{ approve_user: string; count: number }[]>;

  @RemoteLookup() getTripPlans!: (query: Query) => Promise<Pager<TripPlan>>;
  /** The items of one type that the staff member can still book, from all approved trips. */
  @RemoteLookup() getValidTripDetails!: (query: { budgetInfoType: EBudgetInfoType }) => Promise<AnyTripDetail[]>;
  /** The active projects that can pay for a trip. */
  @RemoteLookup() getInUseProjects!: (query?: Query) => Promise<Project[]>;

  /** The numbers of unread notifications and the newest notification, by `ENoticeType`. */
  @RemoteLookup() statisticNoticeByType!: () => Promise<
    Record<number, { unReadNum: number; latestInfo?: { title: string } }>
  >;
  @RemoteCall() makeNoticeRead!: () => Promise<unknown>;
  @RemoteLookup() getSelfNotices!: (query: Query) => Promise<Pager<Notice>>;

  /** One page of coin transactions. `page` counts from 1. */
  @RemoteLookup() getCoinAccountChanges!: (size?: number, page?: number) => Promise<{ list: CoinChange[] }>;
  /** Exchanges points for coins, at the company's rate. */
  @RemoteCall() score2Coin!: (params: { points: number }) => Promise<unknown>;

  /** Creates a link for colleagues who want to join the company. `address` is the app's web address. */
  @RemoteCall() createInvitedLinkV2!: (address: string) => Promise<InvitedLink>;
}

/** The session only has the staff id after the server has checked the login. */
async function signedInStaffId(): Promise<string | false | null | undefined> {
  try {
    await API.signedIn();
  } catch (e) {
    if ((e as { code?: number }).code !== ERR.NEED_LOGIN.code) throw e;
  }
  return getSession().staffId;
}

/** Asks for page `p`, counted from 1, with `pz` records. */
interface PageQuery extends Query {
  p?: number;
  pz?: number;
}
