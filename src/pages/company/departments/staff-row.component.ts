import { Component, input } from '@angular/core';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { type Mark, type StaffEntry } from './staff-entry';

/** A staff member in a list: `<button staff-row [entry]="entry"></button>`. */
@Component({
  selector: 'button[staff-row]',
  imports: [AvatarComponent],
  template: `
    <avatar [staff]="entry().staff" />
    <span class="main">
      {{ entry().staff.name }}
      <small class="cf-cut">{{ entry().travelPolicy }}</small>
    </span>
    <span>
      @for (mark of marks(); track mark.text) {
        <span class="cf-tag" [class]="mark.tone">{{ mark.text }}</span>
      }
    </span>
  `,
  host: { type: 'button', class: 'cf-row' },
})
export class StaffRowComponent {
  readonly entry = input.required<StaffEntry>();
  readonly marks = input<Mark[]>([]);
}
