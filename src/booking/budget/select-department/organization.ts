import { LoadedRecord } from '@shared/loaded-record';
import { cachedAnswer } from '@shared/timeouts';
import { type BookingDepartment, type HostCallbacks, type Named } from '../../core/host-callbacks';

type Host = Pick<HostCallbacks, 'getCurrentUserInfo' | 'getRootDepartment' | 'getDepartments' | 'getProjects'>;

/** One level of the path at the top of the page. */
interface TrailEntry extends Named {
  type: 'organize' | 'department';
}

/** The company's departments, one level at a time, and its projects. */
export class Organization {
  /** The path to the level that the page shows. */
  organizeList: TrailEntry[] = [{ name: '组织架构', id: '123', type: 'organize' }];
  readonly departmentList = new LoadedRecord(() => this.levelBelow(this.organizeList.at(-1)!));
  readonly projectList = new LoadedRecord(async () => this.host.getProjects((await this.root()).companyId));

  private readonly root = cachedAnswer(async () => {
    const { companyId } = await this.host.getCurrentUserInfo();
    return this.hasDepartments([await this.host.getRootDepartment(companyId)])[0];
  });
  /** The last department whose sub-departments the user has opened. */
  private selectedDepartment?: BookingDepartment;

  constructor(private readonly host: Host) {}

  async init(): Promise<void> {
    const missing = [this.departmentList, this.projectList].filter(({ value }) => !value);
    await Promise.all(missing.map((list) => list.reload()));
  }

  getChildDepartment(department: BookingDepartment): Promise<void> {
    this.selectedDepartment = department;
    this.organizeList.push({ name: department.name, id: department.id, type: 'department' });
    return this.departmentList.restart();
  }

  async getOrganize(entry: TrailEntry, index: number): Promise<void> {
    if (entry.id === this.selectedDepartment?.id) return;
    this.organizeList = this.organizeList.slice(0, index + 1);
    await this.departmentList.restart();
  }

  private async levelBelow({ type, id }: TrailEntry): Promise<BookingDepartment[]> {
    if (type === 'department') return this.hasDepartments(await this.host.getDepartments(id));
    const root = await this.root();
    return root.id ? [root] : [];
  }

  /**
   * Returns immediately. Later, a request for each department sets its `children`. If this request fails, `children` is
   * true, so the user can open the department anyway.
   */
  private hasDepartments(departments: BookingDepartment[]): BookingDepartment[] {
    for (const department of departments) {
      this.host.getDepartments(department.id).then(
        (below) => (department.children = below.length > 0),
        () => (department.children = true),
      );
    }
    return departments;
  }
}
