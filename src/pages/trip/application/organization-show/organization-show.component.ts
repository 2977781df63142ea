import { Component, type OnDestroy, input, output } from '@angular/core';
import { type Department } from '@models/company/department';
import { DepartmentRowsComponent } from './department-rows.component';

/** A list of departments that loads their numbers of staff. */
@Component({
  selector: 'app-organization-show',
  imports: [DepartmentRowsComponent],
  template: '<department-rows [departments]="departments() ?? []" (chosen)="selectedDeptID.emit($event.id)" />',
})
export class OrganizationShowComponent implements OnDestroy {
  readonly departments = input<readonly Department[] | null>();
  readonly selectedDeptID = output<string>();

  private readonly start = setTimeout(() => void this.initPage(), 200);

  ngOnDestroy(): void {
    clearTimeout(this.start);
  }

  /** If one request fails, the other numbers of staff still appear. */
  async initPage(): Promise<void> {
    const count = async (department: Department) => (department.staffNum = await department.getStaffNum());
    await Promise.allSettled((this.departments() ?? []).map(count));
  }
}
