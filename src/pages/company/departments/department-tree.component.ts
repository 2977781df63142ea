import { Component, input, output } from '@angular/core';
import { Tap } from '@app/navigation';
import { type Department } from '@models/company/department';
import { PageStateComponent } from '@ui/page-state.component';
import { type TreeWalk } from './tree-walk';

/** A level of the tree to pick departments from: the one that is looked at, and those below it. */
@Component({
  selector: 'department-tree',
  imports: [PageStateComponent],
  templateUrl: './department-tree.component.html',
  styles: `
    .beside {
      font-size: var(--cf-size-small);
    }
    .beside > i {
      font-size: var(--cf-size-heading);
    }
  `,
})
export class DepartmentTreeComponent {
  readonly walk = input.required<TreeWalk<Department>>();
  /** Gives each department a mark that says whether it is among these. */
  readonly ticked = input<readonly Department[]>();
  readonly picked = output<Department>();
  private readonly turning = new Tap();

  protected goDown(child: Department): void {
    void this.turning.open(() => this.walk().showChild(child));
  }

  protected goUp(): void {
    void this.turning.open(() => this.walk().backParent());
  }

  /** Null where there are no marks. */
  protected isTicked({ id }: Department): boolean | null {
    return this.ticked()?.some((each) => each.id === id) ?? null;
  }
}
