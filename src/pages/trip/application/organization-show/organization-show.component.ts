import { Component, type OnDestroy, input, output } from '@angular/core';
import { type Department } from '@models/company/department';
import { DepartmentRowsComponent } from './department-rows.component';

/** Departments to walk down the organisation by. It counts their staff by itself. */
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

  /** Counts again, for the departments that are set now. A count that fails leaves the others alone. */
  async initPage(): Promise<void> {
    const count = async (department: Department) => (department.staffNum = await department.getStaffNum());
    await Promise.allSettled((this.departments() ?? []).map(count));
  }
}
