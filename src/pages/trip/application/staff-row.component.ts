import { Component, input } from '@angular/core';
import { type Staff } from '@models/staff/staff';
import { EStaffRole, EStaffRoleNames } from '@models/staff/staff.enums';
import { AvatarComponent } from '@widgets/avatar/avatar.component';

/** A colleague who can be chosen as approver. Projected content appears before the role. */
@Component({
  selector: 'button[staffRow]',
  imports: [AvatarComponent],
  template: `
    @let staff = staffRow();
    @if (checked()) {
      <i class="icon-check-mark-block" role="img" aria-label="已选择"></i>
    }
    <avatar [staff]="staff" />
    <span class="main">
      {{ staff.name }}
      <small>{{ note() }}</small>
    </span>
    <ng-content />
    @if (tag()) {
      <span class="cf-tag done">{{ tag() }}</span>
    } @else if (staff.roleId === roles.ADMIN || staff.roleId === roles.OWNER) {
      <span class="cf-tag" [class.mark]="staff.roleId === roles.OWNER">{{ roleNames[staff.roleId] }}</span>
    }
  `,
  host: { class: 'cf-row', type: 'button' },
})
export class StaffRowComponent {
  readonly staffRow = input.required<Staff>();
  /** The text of the second line. */
  readonly note = input<string | null>();
  /** Shown instead of the role. */
  readonly tag = input<string>();
  readonly checked = input(false);

  protected readonly roles = EStaffRole;
  protected readonly roleNames = EStaffRoleNames;
}
