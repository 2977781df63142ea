import { Component, input, output } from '@angular/core';
import { Tap } from '@app/navigation';
import { type Department } from '@models/company/department';
import { PageStateComponent } from '@ui/page-state.component';
import { type TreeWalk } from './tree-walk';

/** Shows one department with its children, and buttons to go up or down a level. */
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
  /** The selected departments. If set, all departments have a checkbox. */
  readonly ticked = input<readonly Department[]>();
  readonly picked = output<Department>();
  private readonly turning = new Tap();

  protected goDown(child: Department): void {
    void this.turning.open(() => this.walk().showChild(child));
  }

  protected goUp(): void {
    void this.turning.open(() => this.walk().backParent());
  }

  /** Null if the departments have no checkboxes. */
  protected isTicked({ id }: Department): boolean | null {
    return this.ticked()?.some((each) => each.id === id) ?? null;
  }
}
