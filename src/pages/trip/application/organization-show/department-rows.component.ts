/*
 * Shows departments as a card of rows and hands the tapped one to the parent, which decides what a
 * choice does.
 */
import { Component, input, output } from '@angular/core';
import { type Department } from '@models/company/department';

@Component({
  selector: 'department-rows',
  template: `
    @if (departments().length) {
      <section class="cf-card">
        @for (department of departments(); track department.id) {
          <button type="button" class="cf-row" (click)="chosen.emit(department)">
            <span class="cf-disc"><i class="icon-branch"></i></span>
            <span class="main">{{ department.name }}</span>
            <span class="end cf-number">{{ department.staffNum ?? '–' }}人</span>
            <i class="icon-drop-right"></i>
          </button>
        }
      </section>
    }
  `,
})
export class DepartmentRowsComponent {
  /**
   * An empty list draws no card at all. A department whose `staffNum` is null or undefined shows a
   * dash, while 0 is shown as 0.
   */
  readonly departments = input.required<readonly Department[]>();
  readonly chosen = output<Department>();
}
