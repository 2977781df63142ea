import { LoadedRecord } from '@shared/loaded-record';
import { keptOnceKnown } from '@shared/patience';
import { type BookingDepartment, type HostCallbacks, type Named } from '../../core/host-callbacks';

type Host = Pick<HostCallbacks, 'getCurrentUserInfo' | 'getRootDepartment' | 'getDepartments' | 'getProjects'>;

/** A step of the way down: the whole organisation, or a department. */
interface TrailEntry extends Named {
  type: 'organize' | 'department';
}

/** The company's departments, a level at a time, and its projects. */
export class Organization {
  /** The way to the level that is shown. */
  organizeList: TrailEntry[] = [{ name: '组织架构', id: '123', type: 'organize' }];
  readonly departmentList = new LoadedRecord(() => this.levelBelow(this.organizeList.at(-1)!));
  readonly projectList = new LoadedRecord(async () => this.host.getProjects((await this.root()).companyId));

  private readonly root = keptOnceKnown(async () => {
    const { companyId } = await this.host.getCurrentUserInfo();
    return this.hasDepartments([await this.host.getRootDepartment(companyId)])[0];
  });
  /** The department that the user went down into last. */
  private selectedDepartment?: BookingDepartment;

  constructor(private readonly host: Host) {}

  /** Loads what is still missing. */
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
   * Gives the list back at once; each department learns by itself whether others stand below it. Where that can't be
   * told the way down stays open.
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
