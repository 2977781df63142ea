import { latest } from '@shared/latest';
import { type LoadState } from '@shared/load-state';

interface Branch<D> {
  department: D;
  hasChild: boolean;
}

/** The user browses a tree of departments, one level at a time. If a level can't be loaded, the old list stays. */
export class TreeWalk<D extends { id: string }> {
  /** The departments directly below `head`. */
  branches: Branch<D>[] = [];
  /** The loading state of the first level. */
  state: LoadState = 'loading';
  /** Why the first level couldn't be loaded. */
  error: unknown;

  /**
   * From the root to the current department. The field `parent` of the records isn't used, because the user may be
   * editing this field.
   */
  private path: D[] = [];
  /** The path to the department whose children are in `branches`. */
  private listed: D[] = [];
  private readonly turn = latest();

  constructor(
    private readonly top: () => Promise<{ department: D; children?: D[] }>,
    private readonly childrenOf: (department: D) => Promise<D[]>,
  ) {}

  get head(): D | undefined {
    return this.path.at(-1);
  }

  get hasParent(): boolean {
    return this.path.length > 1;
  }

  async start(): Promise<void> {
    this.state = 'loading';
    try {
      const { department, children } = await this.top();
      this.path = [department];
      await this.show(this.path, children);
      this.state = 'filled';
    } catch (error) {
      console.error(error);
      this.error = error;
      this.state = 'failed';
    }
  }

  /** The heading of the list changes at once, the list itself only after loading. */
  async showChild(child: D): Promise<void> {
    // While a level loads, the user can still tap the old list, whose path is `listed`.
    this.path = [...this.listed, child];
    try {
      await this.show(this.path);
    } catch (error) {
      this.path = this.listed;
      throw error;
    }
  }

  /** Unlike `showChild`, changes the heading only after loading. */
  backParent(): Promise<void> {
    return this.show(this.path.slice(0, -1));
  }

  private async show(path: D[], known?: D[]): Promise<void> {
    const head = path[path.length - 1];
    const load = async () => {
      const children = (known ?? (await this.childrenOf(head))).filter(({ id }) => id !== head.id);
      return Promise.all(
        children.map(async (department) => ({ department, hasChild: (await this.childrenOf(department)).length > 0 })),
      );
    };
    await this.turn(load, (branches) => {
      this.branches = branches;
      this.path = this.listed = path;
    });
  }
}
