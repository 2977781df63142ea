import { Component, input, output } from '@angular/core';
import { type NamedValue } from './new-radio.component';

/** A list of filters or sort orders with a tick at the chosen one. The page keeps the choice. */
@Component({
  selector: 'sort-select',
  template: `
    <div role="radiogroup">
      @for (record of selectList(); track $index) {
        @let chosen = isChosen(record);
        <button
          type="button"
          class="cf-row"
          role="radio"
          [class.chosen]="chosen"
          [attr.aria-checked]="chosen"
          (click)="isSelected(record)"
        >
          <span class="tick">
            @if (chosen) {
              <i class="icon-select"></i>
            }
          </span>
          {{ record.name }}
        </button>
      }
    </div>
  `,
  styles: `
    .cf-row {
      min-height: 54px;
      gap: var(--cf-gap-s);
    }
    .tick {
      width: 24px;
      font-size: 1.25rem;
      line-height: 1;
    }
    .chosen {
      color: var(--cf-action);
    }
  `,
})
export class SortSelectComponent<T extends NamedValue> {
  readonly selectList = input.required<readonly T[]>();
  // eslint-disable-next-line @angular-eslint/no-input-rename -- `selected` would read as an output in a page
  readonly selected = input<T | null>(undefined, { alias: 'select' });
  readonly done = output<T>();

  /** The tap on a record. */
  isSelected(record: T): void {
    this.done.emit(record);
  }

  protected isChosen({ name, value }: T): boolean {
    const chosen = this.selected();
    return !!chosen && ((!!value && value === chosen.value) || (!!name && name === chosen.name));
  }
}
