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

/** A person's membership of a company. An account has one for each company the person belongs to. */
@Table(ModelRegistry.staff, 'staff.Staff')
export class Staff extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(50) }) name!: string;
  /** The name in Latin letters, and its initials: searches look at all three. */
  @Field({ type: Types.STRING }) pinyin?: string | null;
  @Field({ type: Types.STRING }) letter?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: ESex.UNIDENTIFIED }) sex!: ESex;
  @Field({ type: Types.STRING(50) }) mobile!: string;
  @Field({ type: Types.STRING }) email?: string | null;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isValidateEmail!: boolean;
  /** File name of the photo on the server, or its web address. */
  @Field({ type: Types.STRING }) avatar?: string | null;
  @Field({ type: Types.STRING }) avatarColor?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: EStaffRole.COMMON }) roleId!: EStaffRole;
  @Field({ type: Types.INTEGER, defaultValue: EStaffStatus.INVITED }) status!: EStaffStatus;
  companyId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.company) company?: Company | null;
  /** The login account; none while the person has not joined. */
  @Field({ type: Types.UUID }) accountId?: string | null;
  @Field({ type: Types.UUID }) travelPolicyId?: string | null;
  @Field({ type: Types.UUID }) ridePolicyId?: string | null;
  /** The most a car ride may cost, in yuan. */
  @Field({ type: Types.NUMERIC(15, 2) }) carLimit?: number | string | null;
  managerId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) manager?: Staff | null;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isNeedChangePwd!: boolean;
  /** Points that can still be turned into coins. */
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) balancePoints!: number | string;

  @Create() static create: Creates<Staff>;

  /**
   * The staff member as whom the user acts, with the company; nothing when nobody is signed in. Fails when the
   * record can't be had.
   */
  static async getCurrent(): Promise<Staff | undefined> {
    const id = await this.getCurrentId();
    if (!id) return undefined;
    const staff = await ModelRegistry.staff.get(id);
    if (!staff) throw ERR.DATA_NOT_EXIST();
    return staff;
  }

  /** The id alone of the staff member as whom the user acts, which is known before the record. */
  static async getCurrentId(): Promise<string | undefined> {
    return getSession().staffId || (await signedInStaffId()) || undefined;
  }

  // Nothing in the app uses this yet.
  getTripPlanSave(): Promise<unknown> {
    return API.module('tripPlan').getTripPlanSave({ accountId: this.id });
  }

  // The four below add this staff member's id to the record they are given.

  modifyMobile(params: { mobile: string; pwd: string; msgCode: string; msgTicket: string }): Promise<unknown> {
    return API.module('staff').modifyMobile(Object.assign(params, { id: this.id }));
  }

  modifyEmail(params: { email: string; pwd: string }): Promise<unknown> {
    return API.module('staff').modifyEmail(Object.assign(params, { id: this.id }));
  }

  modifyPwd(params: { newPwd: string; pwd: string }): Promise<unknown> {
    return API.module('staff').modifyPwd(Object.assign(params, { id: this.id }));
  }

  /** Sets the first password. `accountId` is this staff member's id here. */
  activeByModifyPwd(params: { pwd: string; msgCode: string; msgTicket?: string }): Promise<unknown> {
    return API.module('auth').activeByModifyPwd(Object.assign(params, { accountId: this.id }));
  }

  /** Takes a supplier's orders over into a trip detail. */
  relateOrders(params: {
    detailId: string;
    orderIds: string[];
    supplierId: string;
  }): Promise<{ success: string[]; failed: string[] }> {
    return API.module('tripPlan').relateOrders(params);
  }

  /** The login that this staff member has left for a supplier; null when there is none. */
  async getOneStaffSupplierInfo({ supplierId }: { supplierId: string }): Promise<StaffSupplierInfo | null> {
    const found = await ModelRegistry.staffSupplierInfo.find({ where: { staffId: this.id, supplierId } });
    return found[0] ?? null;
  }

  /** The staff member's orders at a supplier. */
  @RemoteLookup() getOrders!: (query: { supplierId: string }) => Promise<SupplierOrder[]>;
  @RemoteCall() checkStaffSupplierInfo!: (login: {
    supplierId: string;
    userName: string;
    pwd: string;
  }) => Promise<boolean>;

  /** Nothing when the company has set none. */
  @RemoteLookup() getTravelPolicy!: (travelPolicyId?: string | null) => Promise<TravelPolicy | null | undefined>;

  @RemoteLookup() getDepartments!: () => Promise<Department[]>;
  /** The departments' names, joined with ",". */
  @RemoteLookup() getDepartmentsStr!: () => Promise<string>;
  @RemoteCall() addDepartment!: (departments: Department[]) => Promise<unknown>;
  @RemoteCall() updateStaffDepartment!: (departments: Department[]) => Promise<unknown>;
  /** Moves other staff members too. */
  @RemoteCall() moveStaffsDepartment!: (move: {
    staffIds: string[];
    fromDepartmentId: string;
    departmentIds: string[];
  }) => Promise<unknown>;
  /** Tells the server which values an administrator changed; the number says by which kind of edit. */
  @RemoteCall() notifyUpdateStaff!: (before: Values, kind: number) => Promise<unknown>;

  /** Requests that wait for this staff member's decision, and those in which they are or were an approver. */
  @RemoteLookup() getWaitApproveTripNumber!: () => Promise<number>;
  @RemoteLookup() getTripApproveNumber!: (query: Query) => Promise<number>;
  @RemoteLookup() getTripApprovesByApproverUser!: (query: PageQuery) => Promise<TripApprove[]>;
  /** Approval requests of this staff member's own. */
  @RemoteLookup() getApproves!: (query: PageQuery) => Promise<Approve[]>;
  @RemoteLookup() getApproveNumber!: (query: Query) => Promise<number>;
  /** This staff member as an approval request keeps them. */
  @RemoteLookup() getStaffSnapshot!: () => Promise<Values>;
  /** Staff ids of the approvers this staff member has used, and how often. */
  @RemoteLookup() getUsuallyApprove!: () => Promise<{ approve_user: string; count: number }[]>;

  @RemoteLookup() getTripPlans!: (query: Query) => Promise<Pager<TripPlan>>;
  /** Approved details of one kind that can still be booked. */
  @RemoteLookup() getValidTripDetails!: (query: { budgetInfoType: EBudgetInfoType }) => Promise<AnyTripDetail[]>;
  /** The projects in use that a trip can be charged to. */
  @RemoteLookup() getInUseProjects!: (query?: Query) => Promise<Project[]>;

  /** Unread notices and the newest notice, by notice type. */
  @RemoteLookup() statisticNoticeByType!: () => Promise<
    Record<number, { unReadNum: number; latestInfo?: { title: string } }>
  >;
  @RemoteCall() makeNoticeRead!: () => Promise<unknown>;
  @RemoteLookup() getSelfNotices!: (query: Query) => Promise<Pager<Notice>>;

  /** One page of coin records; pages count from 1. */
  @RemoteLookup() getCoinAccountChanges!: (size?: number, page?: number) => Promise<{ list: CoinChange[] }>;
  /** Turns points into coins of the company. */
  @RemoteCall() score2Coin!: (params: { points: number }) => Promise<unknown>;

  /** Makes a link by which colleagues join the company; the address is that of the app's own pages. */
  @RemoteCall() createInvitedLinkV2!: (address: string) => Promise<InvitedLink>;
}

/** The session learns whose connection it is when the connection has been signed. */
async function signedInStaffId(): Promise<string | false | null | undefined> {
  try {
    await API.signedIn();
  } catch (e) {
    if ((e as { code?: number }).code !== ERR.NEED_LOGIN.code) throw e;
  }
  return getSession().staffId;
}

/** A search that names the page by its number, counted from 1, and its size. */
interface PageQuery extends Query {
  p?: number;
  pz?: number;
}
