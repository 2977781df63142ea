import { Component, input, output } from '@angular/core';
import { type Department } from '@models/company/department';

/** Departments with their numbers of staff, to step into. */
@Component({
  selector: 'department-rows',
  template: `
    @if (departments().length) {
      <section class="cf-card">
        @for (department of departments(); track department.id) {
          <button type="button" class="cf-row" (click)="chosen.emit(department)">
            <span class="badge"><i class="icon-branch"></i></span>
            <span class="main">{{ department.name }}</span>
            <span class="end cf-number">{{ department.staffNum ?? 0 }}人</span>
            <i class="icon-drop-right"></i>
          </button>
        }
      </section>
    }
  `,
  styles: `
    .cf-row {
      padding-block: var(--cf-gap-s);
    }
    .badge {
      display: grid;
      flex: none;
      place-items: center;
      width: 40px;
      height: 40px;
      border-radius: 50%;
      background: var(--cf-action-wash);
      color: var(--cf-action);
      font-size: var(--cf-size-heading);
    }
  `,
})
export class DepartmentRowsComponent {
  readonly departments = input.required<readonly Department[]>();
  readonly chosen = output<Department>();
}
