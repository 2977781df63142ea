/*
 * Lists the app's entity classes and derives types from the lists. `ModelsService` walks
 * `entityTable` in its constructor and builds one store per entry from the class, the module name
 * and the operation names, with a cache named after the class's `$modelname`. It assigns the
 * stores to itself under the table's keys and hands the same stores to `initModels`. The types at
 * the end are computed from the same objects, so a new entry also reaches `Stores` and
 * `ModelSlots`. The entity classes are imported as values because the objects hold the
 * constructors; `CostCenter` is an interface and can only be a type import.
 */
import { type ModelObject } from '@api/model';
import { Agency } from './agency/agency';
import { AgencyOperateLog } from './agency/agency-operate-log';
import { AgencyUser } from './agency/agency-user';
import { Approve } from './approval/approve';
import { ApproveUser } from './approval/approve-user';
import { NoNeedApproveUser } from './approval/no-need-approve-user';
import { AccordHotel } from './company/accord-hotel';
import { Company } from './company/company';
import { CompanyProperty } from './company/company-property';
import { CompanyRule } from './company/company-rule';
import { CompanyScoreRatioChange } from './company/company-score-ratio-change';
import { Department } from './company/department';
import { DepartmentProperty } from './company/department-property';
import { InvoiceTitle } from './company/invoice-title';
import { Linkman } from './company/linkman';
import { MoneyChange } from './company/money-change';
import { PremiumRule } from './company/premium-rule';
import { ReasonTemplate } from './company/reason-template';
import { Supplier } from './company/supplier';
import { type CostCenter } from './cost-center/cost-center';
import { CostCenterDeploy } from './cost-center/cost-center-deploy';
import { CostCenterStaff } from './cost-center/cost-center-staff';
import { CostCenterSummary } from './cost-center/cost-center-summary';
import { Notice } from './notice/notice';
import { NoticeAccount } from './notice/notice-account';
import { TravelBudgetLog } from './recommendation/travel-budget-log';
import { TravelRoute } from './recommendation/travel-route';
import { TravelSolution } from './recommendation/travel-solution';
import { Account } from './staff/account';
import { Credential } from './staff/credential';
import { Feedback } from './staff/feedback';
import { IdentityInfo } from './staff/identity-info';
import { InvitedLink } from './staff/invited-link';
import { ItemDisplay } from './staff/item-display';
import { PointChange } from './staff/point-change';
import { Staff } from './staff/staff';
import { StaffDepartment } from './staff/staff-department';
import { StaffProperty } from './staff/staff-property';
import { StaffSupplierInfo } from './staff/staff-supplier-info';
import { Token } from './staff/token';
import { Whitelist } from './staff/whitelist';
import { Attachment } from './system/attachment';
import { EmailLog } from './system/email-log';
import { EmailQueue } from './system/email-queue';
import { EmailSubmit } from './system/email-submit';
import { ErrorLog } from './system/error-log';
import { EventListener } from './system/event-listener';
import { Offline } from './system/offline';
import { RelateFile } from './system/relate-file';
import { Seed } from './system/seed';
import { Seed2nd } from './system/seed-2nd';
import { Url } from './system/url';
import { FinanceCheckCode } from './trip/finance-check-code';
import { OrderHistory } from './trip/order-history';
import { Project } from './trip/project';
import { ProjectStaff } from './trip/project-staff';
import { ProjectTravelPolicy } from './trip/project-travel-policy';
import { TripDetail } from './trip/trip-detail';
import { TripDetailHotel } from './trip/trip-detail-hotel';
import { TripDetailInvoice } from './trip/trip-detail-invoice';
import { TripDetailSpecial } from './trip/trip-detail-special';
import { TripDetailStaff } from './trip/trip-detail-staff';
import { TripDetailSubsidy } from './trip/trip-detail-subsidy';
import { TripDetailTraffic } from './trip/trip-detail-traffic';
import { TripPlan } from './trip/trip-plan';
import { TripPlanLog } from './trip/trip-plan-log';

/**
 * All entities that have a store. `funcs` are the operations of the server's module `modname` to get, find, create,
 * update and delete, in this order. Null or a missing entry means that the server doesn't offer the operation.
 */
export const entityTable = {
  staff: {
    type: Staff,
    modname: 'staff',
    funcs: ['getStaff', 'getStaffs', 'createStaff', 'updateStaff', 'deleteStaff'],
  },
  credential: {
    type: Credential,
    modname: 'staff',
    funcs: ['getPapersById', null, 'createPapers', 'updatePapers', 'deletePapers'],
  },
  pointChange: { type: PointChange, modname: 'staff', funcs: ['getPointChange', 'getPointChanges'] },
  invitedLink: {
    type: InvitedLink,
    modname: 'staff',
    funcs: ['getInvitedLink', 'getInvitedLinks', null, 'updateInvitedLink'],
  },
  staffSupplierInfo: {
    type: StaffSupplierInfo,
    modname: 'staff',
    funcs: [
      'getStaffSupplierInfo',
      'getStaffSupplierInfos',
      'createStaffSupplierInfo',
      'updateStaffSupplierInfo',
      'deleteStaffSupplierInfo',
    ],
  },
  company: {
    type: Company,
    modname: 'company',
    funcs: ['getCompany', 'listCompany', 'registerCompany', 'updateCompany', 'deleteCompany'],
  },
  moneyChange: {
    type: MoneyChange,
    modname: 'company',
    funcs: ['getMoneyChange', 'listMoneyChange', 'saveMoneyChange'],
  },
  supplier: {
    type: Supplier,
    modname: 'company',
    funcs: ['getSupplier', 'getSuppliers', 'createSupplier', 'updateSupplier', 'deleteSupplier'],
  },
  department: {
    type: Department,
    modname: 'department',
    funcs: ['getDepartment', 'getDepartments', 'createDepartment', 'updateDepartment', 'deleteDepartment'],
  },
  staffDepartment: {
    type: StaffDepartment,
    modname: 'department',
    funcs: [
      'getStaffDepartment',
      'getStaffDepartments',
      'createStaffDepartment',
      'updateStaffDepartment',
      'deleteStaffDepartment',
    ],
  },
  approve: { type: Approve, modname: 'approve', funcs: ['getApprove', 'getApproves', 'submitApprove'] },
  tripPlan: {
    type: TripPlan,
    modname: 'tripPlan',
    funcs: ['getTripPlan', 'listTripPlans', 'saveTripPlan', 'updateTripPlan', 'deleteTripPlan'],
  },
  tripDetail: {
    type: TripDetail,
    modname: 'tripPlan',
    funcs: ['getTripDetail', 'getTripDetails', 'saveTripDetail', 'updateTripDetail', 'deleteTripDetail'],
  },
  tripDetailStaff: {
    type: TripDetailStaff,
    modname: 'tripPlan',
    funcs: [
      'getTripDetailStaff',
      'getTripDetailsStaff',
      'saveTripDetailStaff',
      'updateTripDetailStaff',
      'deleteTripDetailStaff',
    ],
  },
  tripPlanLog: {
    type: TripPlanLog,
    modname: 'tripPlan',
    funcs: ['getTripPlanLog', 'getTripPlanLogs', 'saveTripPlanLog', 'updateTripPlanLog', 'deleteTripPlanLog'],
  },
  project: {
    type: Project,
    modname: 'tripPlan',
    funcs: ['getProjectById', 'getProjectList', 'createProject', 'updateProject'],
  },
  account: {
    type: Account,
    modname: 'auth',
    funcs: ['getAccount', 'getAccounts', null, 'updateAccount', 'deleteAccount'],
  },
  tripDetailInvoice: {
    type: TripDetailInvoice,
    modname: 'tripPlan',
    funcs: [
      'getTripDetailInvoice',
      'getTripDetailInvoices',
      'saveTripDetailInvoice',
      'updateTripDetailInvoice',
      'deleteTripDetailInvoice',
    ],
  },
  tripDetailTraffic: { type: TripDetailTraffic, modname: 'tripPlan', funcs: ['getTripDetailTraffic'] },
  tripDetailHotel: { type: TripDetailHotel, modname: 'tripPlan', funcs: ['getTripDetailHotel'] },
  tripDetailSubsidy: { type: TripDetailSubsidy, modname: 'tripPlan', funcs: ['getTripDetailSubsidy'] },
  tripDetailSpecial: { type: TripDetailSpecial, modname: 'tripPlan', funcs: ['getTripDetailSpecial'] },
  companyScoreRatioChange: { type: CompanyScoreRatioChange, modname: 'companyScoreRatioChange', funcs: [] },
  projectStaff: {
    type: ProjectStaff,
    modname: 'tripPlan',
    funcs: ['getProjectStaff', 'getProjectStaffs', 'createProjectStaff', 'updateProjectStaff', 'deleteProjectStaff'],
  },
  projectStaffTravelPolicy: { type: ProjectTravelPolicy, modname: 'tripPlan', funcs: [] },
  feedback: {
    type: Feedback,
    modname: 'staff',
    funcs: ['getFeedback', 'getFeedbacks', 'createFeedback', null, 'deleteFeedback'],
  },
  identityInfo: { type: IdentityInfo, modname: 'staff', funcs: [] },
  orderHistory: { type: OrderHistory, modname: 'tripPlan', funcs: [] },
  approveUser: { type: ApproveUser, modname: 'approveUser', funcs: [] },
  companyRule: { type: CompanyRule, modname: 'company', funcs: [] },
  noNeedApproveUser: {
    type: NoNeedApproveUser,
    modname: 'company',
    funcs: ['getNoNeedApproveUser', 'getNoNeedApproveUsers'],
  },
  reasonTemplate: {
    type: ReasonTemplate,
    modname: 'reasonTemplate',
    funcs: [
      'getReasonTemplate',
      'getReasonTemplates',
      'createReasonTemplate',
      'updateReasonTemplate',
      'deleteReasonTemplate',
    ],
  },
  premiumRule: {
    type: PremiumRule,
    modname: 'premiumRule',
    funcs: ['getPremiumRule', 'getPremiumRules', 'createPremiumRule', 'updatePremiumRule', 'deletePremiumRule'],
  },
  invoiceTitle: {
    type: InvoiceTitle,
    modname: 'company',
    funcs: ['getInvoiceTitle', 'getInvoiceTitles', 'createInvoiceTitle', 'updateInvoiceTitle', 'deleteInvoiceTitle'],
  },
  accordHotel: {
    type: AccordHotel,
    modname: 'accordHotel',
    funcs: ['getAccordHotel', 'getAccordHotels', 'createAccordHotel', 'updateAccordHotel', 'deleteAccordHotel'],
  },
  notice: {
    type: Notice,
    modname: 'notice',
    funcs: ['getNotice', 'getNotices', 'createNotice', 'updateNotice', 'deleteNotice'],
  },
  noticeAccount: {
    type: NoticeAccount,
    modname: 'notice',
    funcs: [
      'getNoticeAccount',
      'getNoticeAccounts',
      'createNoticeAccount',
      'updateNoticeAccount',
      'deleteNoticeAccount',
    ],
  },
  agency: {
    type: Agency,
    modname: 'agency',
    funcs: ['getAgencyById', 'listAgency', 'registerAgency', 'updateAgency', 'deleteAgency'],
  },
  agencyUser: {
    type: AgencyUser,
    modname: 'agency',
    funcs: ['getAgencyUser', 'listAgencyUser', 'createAgencyUser', 'updateAgencyUser', 'deleteAgencyUser'],
  },
  offline: { type: Offline, modname: 'tripPlan', funcs: [] },
  seed: { type: Seed, modname: 'seeds', funcs: [] },
  attachment: { type: Attachment, modname: 'attachment', funcs: [] },
  relateFile: { type: RelateFile, modname: 'attachment', funcs: [] },
  token: { type: Token, modname: 'token', funcs: [] },
  agencyOperateLog: {
    type: AgencyOperateLog,
    modname: 'agency',
    funcs: ['getAgencyOperateLog', 'getAgencyOperateLogs'],
  },
  errorLog: { type: ErrorLog, modname: 'errorLog', funcs: [] },
  emailLog: { type: EmailLog, modname: 'emailLog', funcs: [] },
  emailSubmit: { type: EmailSubmit, modname: 'emailSubmit', funcs: [] },
  emailQueue: { type: EmailQueue, modname: 'emailQueue', funcs: [] },
  eventListener: { type: EventListener, modname: 'eventListener', funcs: [] },
  url: { type: Url, modname: 'url', funcs: [] },
  linkman: {
    type: Linkman,
    modname: 'linkman',
    funcs: ['getLinkman', 'getLinkmans', 'createLinkman', 'updateLinkman', 'deleteLinkman'],
  },
  itemDisplay: { type: ItemDisplay, modname: 'display', funcs: [] },
  seed2nd: { type: Seed2nd, modname: 'public', funcs: [] },
  whitelist: { type: Whitelist, modname: 'whitelist', funcs: [] },
  travelRoute: {
    type: TravelRoute,
    modname: 'recommendation',
    funcs: ['getTravelRoute', 'getTravelRoutes', 'createTravelRoute', 'updateTravelRoute', 'deleteTravelRoute'],
  },
  travelSolution: {
    type: TravelSolution,
    modname: 'recommendation',
    funcs: [
      'getTravelSolution',
      'getTravelSolutions',
      'createTravelSolution',
      'updateTravelSolution',
      'deleteTravelSolution',
    ],
  },
  costCenterSummary: { type: CostCenterSummary, modname: 'costCenter', funcs: [] },
  costCenterStaff: { type: CostCenterStaff, modname: 'costCenter', funcs: [] },
};

/**
 * The union of the table's keys, such as 'staff' or 'tripPlan'. It depends on `entityTable` having
 * no type annotation: with a `Record<string, ...>` this would become `string`, and the compiler
 * could no longer tell a misspelt name from a real one. `ModelsService` uses the union for its
 * `Stores` type and the same keys at run time through `Object.entries`, so the declared members
 * match the assigned stores. Renaming a key therefore renames the member and the slot. The class's
 * `$name` must follow, because a test compares it with the key, except for
 * `projectStaffTravelPolicy`.
 */
export type EntityName = keyof typeof entityTable;

/** These classes have no store, because the server only sends their records inside other data. */
export const classesWithoutStore = {
  companyProperty: CompanyProperty,
  costCenterDeploy: CostCenterDeploy,
  departmentProperty: DepartmentProperty,
  financeCheckCode: FinanceCheckCode,
  staffProperty: StaffProperty,
  travelBudgetLog: TravelBudgetLog,
};

/**
 * Maps each key to the type of its records. For `tripPlan`, `(typeof
 * entityTable)['tripPlan']['type']` is the constructor type `typeof TripPlan`, and `InstanceType`
 * turns that into `TripPlan`. Without `InstanceType`, a slot would have the type of the class with
 * its static members instead of the type of a record. The name comes from the key and not from the
 * class: `projectStaffTravelPolicy` yields `ProjectTravelPolicy`. `modname` and `funcs` play no
 * part here, so an entry with empty `funcs`, such as `costCenterStaff`, is typed like the others.
 */
type Stored = { [Name in EntityName]: InstanceType<(typeof entityTable)[Name]['type']> };
type Unstored = { [Name in keyof typeof classesWithoutStore]: InstanceType<(typeof classesWithoutStore)[Name]> };

declare module '@api/model' {
  // An interface can extend these two mapped types because their keys are known statically. If
  // both had the same key with different record types, the compiler would reject this line. The
  // members in the body have no class in either object from which a type could be derived, so they
  // are written by hand.
  interface ModelSlots extends Stored, Unstored {
    // Records that the servers never send to the app.
    costCenter: CostCenter;
    /**
     * This slot and the next five have just the base type, so the compiler knows only the members
     * of `ModelObject`. To type the fields of one, declare an interface for it, as for
     * `CostCenter`. If a name moves to one of the two objects above, its line here must go:
     * `ModelObject` lacks the fields of the entity class, and an interface can't widen an
     * inherited member to such a base type.
     */
    budgetFeedback: ModelObject;
    budgetLog: ModelObject;
    /**
     * The `ddtalk` names here are separate from `ddtalk` in `lookups`. That one is a key of
     * `RemoteModules`, which types operations, while these type records.
     */
    ddtalkCorp: ModelObject;
    ddtalkDepartment: ModelObject;
    ddtalkUser: ModelObject;
    essay: ModelObject;
  }
}
