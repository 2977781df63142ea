import { latest } from '@shared/latest';
import { type LoadState } from '@shared/load-state';

/** A department in a list, and whether there is anything below it. */
interface Branch<D> {
  department: D;
  hasChild: boolean;
}

/** A walk through a tree of departments, one level at a time. A level that can't be had leaves the list as it was. */
export class TreeWalk<D extends { id: string }> {
  /** The departments directly below `head`. */
  branches: Branch<D>[] = [];
  /** Of the first level. */
  state: LoadState = 'loading';
  /** Why the first level could not be had. */
  error: unknown;

  /** From the top down to the department that is looked at. The records' own parents may be in the middle of an edit. */
  private path: D[] = [];
  /** The way to the department whose children are listed. */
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

  /** The head changes at once, its list when that has arrived. */
  async showChild(child: D): Promise<void> {
    // The list of the level above is still on screen meanwhile, and can be tapped again.
    this.path = [...this.listed, child];
    try {
      await this.show(this.path);
    } catch (error) {
      this.path = this.listed;
      throw error;
    }
  }

  /** Head and list change together. */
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
