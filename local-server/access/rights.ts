import { EStaffRole } from '@models/staff/staff.enums';
import { type Context } from './context';
import { type Fields } from '../core/database';

type Test = (context: Context, record: Fields) => boolean;

export interface Rights {
  sees: Test;
  /** Who may create, update and delete records. Only checked for callers who see the record. */
  changes: Test;
  /** Values of a new record for the fields that the caller leaves out. */
  defaults?: (context: Context) => Fields;
  /** Fields that `Guarded.update()` refuses to change. Only operations written for these fields change them. */
  fixed?: string[];
  /** Callers can't delete these records. */
  isPermanent?: boolean;
  /** Deleted records can still be read by their ids. */
  showsDeleted?: boolean;
}

export const rightsOf = (entity: string): Rights => rights[entity] ?? companyRecord;

export const isManager = ({ roleId }: { roleId?: unknown }): boolean =>
  roleId === EStaffRole.OWNER || roleId === EStaffRole.ADMIN;

const anybody: Test = () => true;
const nobody: Test = () => false;
const managers: Test = (context) => !!context.staffId && isManager(context.staff);
const either =
  (...tests: Test[]): Test =>
  (context, record) =>
    tests.some((test) => test(context, record));

/** Whether the field holds the caller's staff id, alone or in a list. */
const named =
  (field: string): Test =>
  ({ staffId }, record) =>
    !!staffId && [record[field]].flat().includes(staffId);

const ownAccount =
  (field: string): Test =>
  ({ login }, record) =>
    record[field] === login.accountId;

/** Whether the field holds the caller's company. For agency staff: a company that their agency looks after. */
const ownCompany =
  (field = 'companyId'): Test =>
  (context, record) =>
    context.staffId
      ? record[field] === context.staff.companyId
      : ownAgency('agencyId')(context, context.db.named('Company').get(String(record[field])) ?? {});

const ownAgency =
  (field: string): Test =>
  ({ db, login }, record) =>
    !!record[field] && record[field] === db.named('AgencyUser').get(login.accountId)?.['agencyId'];

/** For records that are part of another record, whose id is in `field`. The part has the same rights as the whole. */
function partOf(entity: string, field: string): Rights {
  const ask =
    (right: 'sees' | 'changes'): Test =>
    (context, record) => {
      const whole = context.db.named(entity).getAny(String(record[field]));
      return !!whole && rightsOf(entity)[right](context, whole);
    };
  return { sees: ask('sees'), changes: ask('changes') };
}

/** Applies to all entities without an entry in `rights`. */
const companyRecord: Rights = {
  sees: ownCompany(),
  changes: managers,
  defaults: ({ company }) => ({ companyId: company.id }),
};

/** Only the staff member whose id is in `field` sees and changes the record. */
const personal = (field: string): Rights => ({
  sees: named(field),
  changes: anybody,
  defaults: ({ staff }) => ({ [field]: staff.id }),
});

const ofColleague = (field: string) => partOf('Staff', field).sees;
const ofDetail = partOf('TripDetail', 'id');

const rights: Record<string, Rights> = {
  Company: {
    sees: either(
      ownCompany('id'),
      ({ db, login: { accountId } }, { id }) => db.named('Staff').count({ accountId, companyId: id }) > 0,
    ),
    changes: (context, company) => managers(context, company) && ownCompany('id')(context, company),
    fixed: ['oa', 'allowLogin', 'agencyId'],
    isPermanent: true,
  },
  Staff: {
    ...companyRecord,
    sees: either(ownCompany(), ownAccount('accountId')),
    // Administrators can change the records of ordinary staff, and the owner can change everybody's.
    changes: either(
      named('id'),
      (context, staff) =>
        managers(context, staff) &&
        ownCompany()(context, staff) &&
        (context.staff.roleId === EStaffRole.OWNER || !isManager(staff)),
    ),
    fixed: ['companyId', 'accountId', 'status', 'balancePoints'],
    // Old trips and the list of former staff show people who have left.
    showsDeleted: true,
  },
  Account: {
    sees: either(
      ownAccount('id'),
      (context, { id }) => {
        const memberships = context.db.named('Staff').find({ where: { accountId: id } });
        return memberships.some((staff) => ownCompany()(context, staff));
      },
      (context, { id }) => ownAgency('agencyId')(context, context.db.named('AgencyUser').get(String(id)) ?? {}),
    ),
    changes: ownAccount('id'),
    fixed: ['mobile', 'email', 'status', 'type', 'isValidateMobile', 'isValidateEmail'],
    isPermanent: true,
  },
  StaffDepartment: {
    sees: (context, record) =>
      ofColleague('staffId')(context, record) && partOf('Department', 'departmentId').sees(context, record),
    changes: managers,
  },
  InvitedLink: { ...personal('staffId'), fixed: ['expiresTime', 'goInvitedLink', 'linkToken'] },
  StaffSupplierInfo: personal('staffId'),
  Feedback: personal('staffId'),
  Credential: personal('ownerId'),
  // Colleagues who book for a traveller also enter the traveller's identity document.
  IdentityInfo: { sees: either(ofColleague('staffId'), partOf('Linkman', 'staffId').sees), changes: anybody },
  PointChange: { sees: either(named('staffId'), (c, r) => managers(c, r) && ownCompany()(c, r)), changes: nobody },
  Linkman: { ...companyRecord, changes: anybody },
  Supplier: {
    ...companyRecord,
    sees: either(ownCompany(), (_, { companyId }) => !companyId),
    changes: (context, supplier) => managers(context, supplier) && !!supplier['companyId'],
  },
  ProjectStaff: partOf('Project', 'projectId'),
  CostCenterDeploy: partOf('CostCenter', 'costCenterId'),

  Notice: {
    ...companyRecord,
    sees: either(
      ownCompany(),
      ({ db, staffId = '' }, { id }) =>
        db.named('NoticeAccount').find({ where: { accountId: staffId, noticeId: id }, paranoid: false }).length > 0,
    ),
    changes: (context, notice) => managers(context, notice) && ownCompany()(context, notice),
  },
  NoticeAccount: {
    // The company's owner and administrators send notices, so they see who has read them.
    sees: either(named('accountId'), (c, r) => managers(c, r) && ofColleague('accountId')(c, r)),
    changes: named('accountId'),
    fixed: ['noticeId'],
  },

  Approve: { ...companyRecord, changes: either(named('submitter'), named('staffList')) },
  TripApprove: { ...companyRecord, changes: nobody },
  TripPlan: {
    ...companyRecord,
    changes: either(named('belongTo'), named('staffList')),
    // The trip's reward is calculated from these fields.
    fixed: ['belongTo', 'budget', 'expenditure', 'isSettled', 'status', 'auditStatus', 'modifyStatus', 'backAt'],
  },
  TripPlanLog: partOf('Approve', 'tripPlanId'),
  TripDetail: { ...partOf('TripPlan', 'tripPlanId'), fixed: ['budget', 'expenditure', 'status', 'reserveStatus'] },
  TripDetailTraffic: ofDetail,
  TripDetailHotel: ofDetail,
  TripDetailSubsidy: ofDetail,
  TripDetailSpecial: ofDetail,
  TripDetailInvoice: partOf('TripDetail', 'tripDetailId'),
  TripDetailStaff: partOf('TripDetail', 'tripDetailId'),
  TravelRoute: partOf('Approve', 'approveId'),
  TravelSolution: partOf('Approve', 'approveId'),

  Agency: { sees: anybody, changes: ownAgency('id'), isPermanent: true },
  AgencyUser: { sees: ownAgency('agencyId'), changes: anybody },
  AgencyOperateLog: { sees: ownAgency('agencyId'), changes: nobody },
};
