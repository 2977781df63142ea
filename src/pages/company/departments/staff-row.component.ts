/*
 * Shows one staff entry as a button with avatar, name, travel policy and tags. It only reports a
 * tap through `picked`, and the parent decides what follows.
 */
import { Component, input, output } from '@angular/core';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { type Mark, type StaffEntry } from './staff-entry';

@Component({
  selector: 'staff-row',
  imports: [AvatarComponent],
  template: `
    <button type="button" class="cf-row" (click)="picked.emit()">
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
    </button>
  `,
})
export class StaffRowComponent {
  readonly entry = input.required<StaffEntry>();
  /**
   * Without this input the row has no tags. The texts should be unique, because the template
   * tracks the tags by `text`.
   */
  readonly marks = input<Mark[]>([]);
  readonly picked = output();
}
