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
  UUIDV1,
} from '@api/model';

import { type Staff } from '../staff/staff';
import { type Company } from './company';
import { EDepartmentStatus } from './company.enums';
import { departmentTrees } from './department-tree';

@Table(ModelRegistry.department, 'department.Department')
export class Department extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(50) }) code?: string | null;
  @Field({ type: Types.STRING(50) }) name!: string;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isDefault!: boolean;

  /** Not set on a root department. */
  parentId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.department) parent?: Department | null;
  managerId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) manager?: Staff | null;
  companyId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.company) company?: Company | null;

  @Field({ type: Types.INTEGER, defaultValue: EDepartmentStatus.NORMAL }) status!: EDepartmentStatus;
  @Field({ type: Types.STRING }) contactMobile?: string | null;
  @Field({ type: Types.STRING }) contactName?: string | null;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isIndependent!: boolean;
  @Field({ type: Types.JSONB }) contractFiles?: unknown;

  /** `staffNum` and `childDepartments` are never stored. Only some operations set them. */
  staffNum?: number;
  childDepartments?: Department[];

  @Create() static create: Creates<Department>;

  /** `order` can also name a sort order of the server, such as "nameAsc". */
  @RemoteLookup() getStaffs!: (query?: Omit<Query, 'order'> & { order?: unknown }) => Promise<Pager<Staff>>;
  @RemoteLookup() getAllStaffs!: () => Promise<unknown>;
  @RemoteLookup() getAllStaffNum!: () => Promise<number>;
  @RemoteLookup() getChildDepartments!: () => Promise<unknown>;
  @RemoteCall() deleteDepartFromCostCenter!: (costCenterId: string) => Promise<unknown>;
  @RemoteLookup() getAllChildren!: () => Promise<unknown>;
  @RemoteLookup() getStaffNum!: () => Promise<number>;
  @RemoteLookup() getOaType!: () => Promise<unknown>;
  @RemoteLookup() getOaDeptIdProperty!: () => Promise<unknown>;
  @RemoteCall() deleteDepartmentProperty!: () => Promise<unknown>;
  @RemoteLookup() getWaitApproveTripNumber!: () => Promise<number>;

  /**
   * The direct subdepartments, newest first, with their `staffNum`. Doesn't wait for related records such as managers.
   */
  async getChildDeptStaffNum(): Promise<Department[]> {
    const ids = await ModelRegistry.department.allIds({
      where: { parentId: this.id, companyId: this.companyId },
      order: [['createdAt', 'desc']],
    });
    const children = await Promise.all(
      ids.map(async (id) => {
        const [child, staffNum] = await Promise.all([
          ModelRegistry.department.getWithoutReferences(id),
          new Department({ id }).getStaffNum(),
        ]);
        return child && Object.assign(child, { staffNum });
      }),
    );
    return children.filter((child) => !!child);
  }

  // Nothing in the app uses this yet.
  /**
   * Fills `childDepartments`. Throws for a department that wasn't loaded from the server, because it has no `company`.
   */
  async getOneDepartmentStructure(): Promise<Department[]> {
    const top = await ModelRegistry.department.get(this.id);
    if (!top || !this.company) throw new Error(`department ${this.id} doesn't come from its store`);
    return departmentTrees(this.company.id, () => [top]);
  }
}
