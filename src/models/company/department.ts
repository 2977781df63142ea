import {
  Create,
  type Creates,
  Field,
  ModelObject,
  ModelRegistry,
  type Pager,
  type Query,
  RemoteCall,
  ResolveRef,
  Table,
  Types,
  UUIDV1,
} from '@api/model';
export enum EDepartmentStatus {
  NORMAL = 1,
  LOGOFF = 2,
}

/** A place in a company's organisation tree. */
@Table(ModelRegistry.department, 'department.Department')
export class Department extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(50) }) code!: string;
  @Field({ type: Types.STRING(50) }) name!: string;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isDefault!: boolean;

  /** Not set on a root department. */
  parentId!: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.department) parent?: Department | null;
  managerId!: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) manager?: ModelObject | null;
  companyId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.company) company?: ModelObject | null;

  @Field({ type: Types.INTEGER, defaultValue: EDepartmentStatus.NORMAL }) status!: EDepartmentStatus;
  @Field({ type: Types.STRING }) contactMobile!: string;
  @Field({ type: Types.STRING }) contactName!: string;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isIndependent!: boolean;
  @Field({ type: Types.JSONB }) contractFiles!: unknown;

  /** Set by the operations below, never stored. */
  staffNum?: number;
  childDepartments?: Department[];

  @Create() static create: Creates<Department>;

  @RemoteCall() getStaffs!: (query?: Query) => Promise<Pager>;
  @RemoteCall() getStaffNum!: () => Promise<number>;

  /** The direct children, newest first, each with its number of staff. */
  async getChildDeptStaffNum(): Promise<Department[]> {
    const found = await ModelRegistry.department.all({
      where: { parentId: this.id, companyId: this.companyId },
      order: [['createdAt', 'desc']],
    });
    const children = found.filter((child) => child !== null);
    await Promise.all(children.map(async (child) => (child.staffNum = await child.getStaffNum())));
    return children;
  }
}
