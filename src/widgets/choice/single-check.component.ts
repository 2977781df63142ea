import { Component, input, output } from '@angular/core';
import { type Pictured } from '@ui/avatar/portrait';
import { AvatarComponent } from '../avatar/avatar.component';

export interface CheckOption<T = unknown> {
  /** Added to `values` when the user checks the row. */
  value: T;
  name?: string;
  staff?: Pictured | null;
  project?: { name: string } | null;
  /** The name of the person's travel policy. */
  travelPolicy?: string | null;
}

/** A tap changes the array `values` itself, not a copy. */
@Component({
  selector: 'single-check',
  imports: [AvatarComponent],
  template: `
    @let row = option();
    @let checked = values().includes(row.value);
    <button type="button" class="cf-row" role="checkbox" [attr.aria-checked]="checked" (click)="checkOption(row)">
      <i [class]="checked ? 'icon-check-mark-block' : 'icon-radio'"></i>
      @if (row.staff) {
        <avatar [staff]="row.staff" />
      }
      <span class="main">
        <span class="cf-cut">{{ row.name || row.staff?.name || row.project?.name }}</span>
        @if (row.travelPolicy) {
          <small class="cf-cut">{{ row.travelPolicy }}</small>
        }
      </span>
    </button>
  `,
  styles: `
    .cf-row {
      padding-block: 0;
    }
    .icon-radio {
      color: var(--cf-text-quiet);
    }
    .main > * {
      display: block;
      line-height: 1.35;
    }
  `,
})
export class SingleCheckComponent<T = unknown> {
  // eslint-disable-next-line @angular-eslint/no-input-rename -- pages already bind `[singleOption]`
  readonly option = input.required<CheckOption<T>>({ alias: 'singleOption' });
  readonly values = input.required<T[]>();
  readonly selected = output<T[]>();

  checkOption(option: CheckOption<T>): void {
    const values = this.values();
    const at = values.indexOf(option.value);
    if (at < 0) values.push(option.value);
    else values.splice(at, 1);
    // Sorts numbers as texts, too: 10 comes before 9.
    if (at < 0) values.sort();
    this.selected.emit(values);
  }
}
