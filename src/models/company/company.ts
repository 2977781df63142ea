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
  Table,
  Types,
  UUIDV1,
} from '@api/model';
import { asList } from '@shared/as-record';
import { type EApproveChannel, type EApproveFixedType } from '../approval/approval.enums';
import { type Staff } from '../staff/staff';
import { EStaffRole } from '../staff/staff.enums';
import { EAuditStatus } from '../trip/invoice.enums';
import { EPlanStatus } from '../trip/trip.enums';
import { type TripPlan } from '../trip/trip-plan';
import { EAllowLogin, ECompanyBudgetType } from './company.enums';
import { type Department } from './department';
import { departmentTrees } from './department-tree';
import { type Supplier } from './supplier';
import { type TravelPolicy } from './travel-policy';

/** A client company of the platform. */
@Table(ModelRegistry.company, 'company.Company')
export class Company extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING }) name!: string;
  @Field({ type: Types.STRING }) mobile?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: ECompanyBudgetType.DETAIL }) budgetType!: ECompanyBudgetType;
  /** Whether approvers are fixed, for trips paid by a department and by a project. An object, or its JSON text. */
  @Field({ type: Types.JSONB }) approveType?:
    { department: EApproveFixedType; project: EApproveFixedType } | string | null;
  /** How the company approves trips. The default is approval in the app. */
  @Field({ type: Types.INTEGER }) oa?: EApproveChannel | null;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isConnectDd!: boolean;
  @Field({ type: Types.INTEGER, defaultValue: EAllowLogin.ALLOWED }) allowLogin!: EAllowLogin;
  /** The coins that staff members get for one reward point. Not set means 50. */
  @Field({ type: Types.DOUBLE }) points2coinRate?: number | null;
  /** The share of saved money that travellers get as coins, such as 0.1. */
  @Field({ type: Types.DOUBLE }) scoreRatio?: number | null;
  /** Ids of the chosen public suppliers, as JSON text. The misspelled name is the server's. */
  @Field({ type: Types.TEXT }) appointedPubilcSuppliers?: string | null;
  @Field({ type: Types.UUID }) agencyId?: string | null;

  @Create() static create: Creates<Company>;

  @RemoteLookup() getStaffs!: (query: Query) => Promise<Pager<Staff>>;
  @RemoteLookup() getRootDepartment!: () => Promise<Department>;
  /** The department of new staff members, unless the administrator chooses another. */
  @RemoteLookup() getDefaultDepartment!: () => Promise<Department>;
  @RemoteLookup() getTravelPolicies!: () => Promise<TravelPolicy[]>;
  @RemoteLookup() getDefaultTravelPolicy!: () => Promise<TravelPolicy | null | undefined>;
  /** The former staff members. The server returns a list whose only entry is the pager. */
  @RemoteLookup() getSeparatedEmployee!: () => Promise<[Pager<Staff>]>;
  @RemoteCall() addStaffManual!: (invitation: {
    inviterStaffId: string;
    targetStaffName: string;
    mobile: string;
    email: string;
  }) => Promise<{ isInCompany: boolean; accountId?: string; sendMsg?: boolean }>;
  @RemoteLookup() getIsWechatCompany!: () => Promise<boolean>;
  @RemoteLookup() getOaType!: () => Promise<unknown>;
  @RemoteCall() changeOA!: (params: { oa: EApproveChannel }) => Promise<unknown>;

  /**
   * With an id, returns the department without loading its record, so the caller can use its methods at once. Without
   * an id, loads the root department.
   */
  async departmentAt(id?: string): Promise<Department> {
    return id ? new ModelRegistry.department.$class({ id, companyId: this.id }) : this.getRootDepartment();
  }

  /** Without a server (`isLocal`), nothing else deletes the company's staff. */
  override async destroy(options?: { onlyDeleteSelf?: boolean }): Promise<void> {
    if (this.isLocal) {
      const staffs = await ModelRegistry.staff.find({ where: { companyId: this.id } });
      await Promise.all(staffs.map((staff) => staff?.destroy(options)));
    }
    await super.destroy(options);
  }

  // Nothing in the app uses this yet.
  /** The root departments, newest first, each with its subtree in `childDepartments`. */
  getAllDepartmentStructure(): Promise<Department[]> {
    return departmentTrees(this.id, (departments) => departments.filter(({ parent }) => !parent?.id));
  }

  // Nothing in the app uses this yet.
  /**
   * With `isComplete`, the trips whose invoices were settled in the period. Otherwise, the trips that were open at its
   * end.
   */
  getTripPlans(options: {
    isComplete: boolean;
    startTime: Date;
    endTime: Date;
    $or?: Record<string, unknown>[];
  }): Promise<Pager<TripPlan>> {
    const { isComplete, startTime, endTime } = options;
    const completed = { status: EPlanStatus.COMPLETE };
    const settled = { auditStatus: EAuditStatus.INVOICE_PASS };
    if (isComplete) {
      // Don't copy the caller's `$or` list: callers may rely on the conditions added here.
      const $or = options.$or ?? [];
      $or.push(completed, settled);
      return ModelRegistry.tripPlan.find({
        where: { companyId: this.id, allInvoicesPassTime: { $gte: startTime, $lte: endTime }, $or },
      });
    }
    const later = { allInvoicesPassTime: { $gt: endTime } };
    const callers = options.$or ? { $or: options.$or } : {};
    return ModelRegistry.tripPlan.find({
      where: {
        companyId: this.id,
        createdAt: { $lte: endTime },
        $or: [
          { ...completed, ...later, ...callers },
          { ...settled, ...later, ...callers },
          {
            status: { $notIn: [EPlanStatus.COMPLETE, EPlanStatus.CANCEL] },
            auditStatus: { $notIn: [EAuditStatus.INVOICE_PASS] },
            ...callers,
          },
        ],
      },
    });
  }

  // Nothing in the app uses this yet.
  /** The company's own active suppliers. The first page also has the public suppliers that the company has chosen. */
  async getAppointedSuppliers(query: Query = {}): Promise<Pager<Supplier>> {
    query.where = Object.assign(query.where ?? {}, { companyId: this.id, isInUse: true });
    const suppliers = await ModelRegistry.supplier.find(query);
    const company = await ModelRegistry.company.get(this.id);
    const chosen = asList<string>(company?.appointedPubilcSuppliers);
    await Promise.all(
      chosen.map(async (id) => {
        const supplier = await ModelRegistry.supplier.get(id);
        if (supplier) suppliers.push(supplier);
      }),
    );
    return suppliers;
  }

  // Nothing in the app uses this yet.
  async getManagers({ withOwner = false } = {}): Promise<Staff[]> {
    const roles = withOwner ? [EStaffRole.ADMIN, EStaffRole.OWNER] : [EStaffRole.ADMIN];
    const page = await this.getStaffs({ where: { roleId: { $in: roles } } });
    const managers = [...page];
    while (page.hasNextPage()) {
      await page.nextPage();
      managers.push(...page);
    }
    return managers.filter((staff) => staff !== null);
  }
}
