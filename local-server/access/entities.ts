/*
 * Turns a text table of entities into operations grouped by remote module. Each row is split into
 * its columns, five small factories make operations for its entity, and those that have a name are
 * merged into the object of the row's module. The factories only bind the entity's name. Records
 * are reached later, when an operation runs with a caller's context, and `guarded(entity)` then
 * applies that caller's rights.
 */
import { type Query } from '../core/query';
import { type Operation, type Operations } from './operations';

/**
 * How the app's record stores reach their tables: entity, remote module, and the names of the operations that
 * get, find, create, update and delete. They are declared here, not written; an operation of the same name in
 * `modules/` takes the place of the declared one. They keep to the rights in `rights.ts`.
 */
const entities = `
Staff              staff          getStaff             getStaffs             createStaff             updateStaff             deleteStaff
Credential         staff          getPapersById        -                     createPapers            updatePapers            deletePapers
PointChange        staff          getPointChange       getPointChanges       -                       -                       -
InvitedLink        staff          getInvitedLink       getInvitedLinks       -                       updateInvitedLink       -
StaffSupplierInfo  staff          getStaffSupplierInfo getStaffSupplierInfos createStaffSupplierInfo updateStaffSupplierInfo deleteStaffSupplierInfo
Feedback           staff          getFeedback          getFeedbacks          createFeedback          -                       deleteFeedback
Company            company        getCompany           listCompany           registerCompany         updateCompany           deleteCompany
MoneyChange        company        getMoneyChange       listMoneyChange       saveMoneyChange         -                       -
Supplier           company        getSupplier          getSuppliers          createSupplier          updateSupplier          deleteSupplier
InvoiceTitle       company        getInvoiceTitle      getInvoiceTitles      createInvoiceTitle      updateInvoiceTitle      deleteInvoiceTitle
NoNeedApproveUser  company        getNoNeedApproveUser getNoNeedApproveUsers -                       -                       -
Department         department     getDepartment        getDepartments        createDepartment        updateDepartment        deleteDepartment
StaffDepartment    department     getStaffDepartment   getStaffDepartments   createStaffDepartment   updateStaffDepartment   deleteStaffDepartment
AccordHotel        accordHotel    getAccordHotel       getAccordHotels       createAccordHotel       updateAccordHotel       deleteAccordHotel
Notice             notice         getNotice            getNotices            createNotice            updateNotice            deleteNotice
NoticeAccount      notice         getNoticeAccount     getNoticeAccounts     createNoticeAccount     updateNoticeAccount     deleteNoticeAccount
Agency             agency         getAgencyById        listAgency            registerAgency          updateAgency            deleteAgency
AgencyUser         agency         getAgencyUser        listAgencyUser        createAgencyUser        updateAgencyUser        deleteAgencyUser
AgencyOperateLog   agency         getAgencyOperateLog  getAgencyOperateLogs  -                       -                       -
Approve            approve        getApprove           getApproves           submitApprove           -                       -
TripPlan           tripPlan       getTripPlan          listTripPlans         saveTripPlan            updateTripPlan          deleteTripPlan
TripDetail         tripPlan       getTripDetail        getTripDetails        saveTripDetail          updateTripDetail        deleteTripDetail
TripDetailTraffic  tripPlan       getTripDetailTraffic -                     -                       -                       -
TripDetailHotel    tripPlan       getTripDetailHotel   -                     -                       -                       -
TripDetailSubsidy  tripPlan       getTripDetailSubsidy -                     -                       -                       -
TripDetailSpecial  tripPlan       getTripDetailSpecial -                     -                       -                       -
TripDetailInvoice  tripPlan       getTripDetailInvoice getTripDetailInvoices saveTripDetailInvoice   updateTripDetailInvoice deleteTripDetailInvoice
TripDetailStaff    tripPlan       getTripDetailStaff   getTripDetailsStaff   saveTripDetailStaff     updateTripDetailStaff   deleteTripDetailStaff
TripPlanLog        tripPlan       getTripPlanLog       getTripPlanLogs       saveTripPlanLog         updateTripPlanLog       deleteTripPlanLog
Project            tripPlan       getProjectById       getProjectList        createProject           updateProject           -
ProjectStaff       tripPlan       getProjectStaff      getProjectStaffs      createProjectStaff      updateProjectStaff      deleteProjectStaff
Account            auth           getAccount           getAccounts           -                       updateAccount           deleteAccount
Linkman            linkman        getLinkman           getLinkmans           createLinkman           updateLinkman           deleteLinkman
TravelRoute        recommendation getTravelRoute       getTravelRoutes       createTravelRoute       updateTravelRoute       deleteTravelRoute
TravelSolution     recommendation getTravelSolution    getTravelSolutions    createTravelSolution    updateTravelSolution    deleteTravelSolution
ReasonTemplate     reasonTemplate getReasonTemplate    getReasonTemplates    createReasonTemplate    updateReasonTemplate    deleteReasonTemplate
PremiumRule        premiumRule    getPremiumRule       getPremiumRules       createPremiumRule       updatePremiumRule       deletePremiumRule
`;

/** The declared operations of all entities, by remote module. */
export function entityOperations(): Map<string, Operations> {
  const modules = new Map<string, Operations>();
  // `trim` removes the line breaks at both ends of the template. Without it, the empty first and
  // last lines would each add an entry whose module name is undefined.
  for (const line of entities.trim().split('\n')) {
    // Any number of spaces separates two columns, so the alignment is free. An empty cell needs
    // its `-`, because otherwise the names after it would move one column to the left and get the
    // wrong operation.
    const [entity, module, ...names] = line.split(/ +/);
    // The order must be that of the table's columns, because a name gets its operation by position
    // alone.
    const operations = [get, find, create, update, remove].map((make) => make(entity));
    // For PointChange the names are `getPointChange`, `getPointChanges`, `-`, `-`, `-`. Only the
    // pairs at 0 and 1 remain, so its records can't be created, updated or deleted through this
    // table.
    const offered = names.map((name, at) => [name, operations[at]]).filter(([name]) => name !== '-');
    // Several rows share a module, such as Staff and Credential, so the operations of earlier rows
    // are copied first. If two rows of a module used the same name, the later row would win.
    modules.set(module, { ...modules.get(module), ...Object.fromEntries(offered) });
  }
  return modules;
}

type Values = Record<string, unknown>;

/**
 * The answer is null both for an id without a record and for a record that the caller may not see,
 * so the caller can't tell the two apart.
 */
const get =
  (entity: string): Operation =>
  ({ guarded }, { id }: { id: string }) =>
    guarded(entity).get(id) ?? null;

/**
 * Without a query, the caller gets the first 20 ids. The count covers all matching records that
 * the caller may see, not just this page.
 */
const find =
  (entity: string): Operation =>
  ({ guarded }, query?: Query) =>
    guarded(entity).found(query);

/**
 * Fields that the caller leaves out get the defaults from the entity's rights before the rights
 * are checked. A record without a `companyId`, for example, can get the caller's company that way
 * and then pass.
 */
const create =
  (entity: string): Operation =>
  ({ guarded }, values: Values) =>
    guarded(entity).create(values);

/**
 * The id selects the record and is kept out of the changes: `{ id: 'a', name: 'b' }` becomes
 * `update('a', { name: 'b' })`. The rights are checked for the record as it is and as it would be.
 */
const update =
  (entity: string): Operation =>
  ({ guarded }, { id, ...changes }: Values & { id: string }) =>
    guarded(entity).update(id, changes);

/**
 * Not named `delete`, because that is a reserved word and can't name a constant.
 */
const remove =
  (entity: string): Operation =>
  ({ guarded }, { id }: { id: string }) => {
    // Throws if the record doesn't exist, if the caller may not change it, or if the entity's
    // records are permanent. The caller therefore gets `true` only after the deletion.
    guarded(entity).delete(id);
    return true;
  };
