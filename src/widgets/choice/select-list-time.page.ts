import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { selectListTimePage } from '../pages';
import { type NamedValue } from './new-radio.component';

export type SortRecord = NamedValue<string>;

/** The sort orders of trip and approval lists, in a popover that closes with the one that was tapped. */
@Component({
  selector: 'select-list-time',
  template: `
    <div role="radiogroup" aria-label="排序">
      @for (order of orders; track order.value) {
        @let active = order.value === selected?.value;
        <button
          type="button"
          class="cf-row"
          role="radio"
          [class.active]="active"
          [attr.aria-checked]="active"
          (click)="selectedOpt(order)"
        >
          <span>
            @if (order.arrow) {
              <i [class]="order.arrow"></i>
            }
            {{ order.name }}
          </span>
        </button>
      }
    </div>
  `,
  styles: `
    .active {
      color: var(--cf-action);
    }
  `,
})
export class SelectListTimePage {
  private readonly popover = inject<ModalRef<SortRecord>>(ModalRef);
  protected selected = pageParams(selectListTimePage).selected;

  protected readonly orders: (SortRecord & { arrow?: string })[] = [
    { name: '默认', value: 'updatedAtDesc' },
    { name: '最近出发', value: 'startAtDesc', arrow: 'icon-arrow-down' },
    { name: '最早出发', value: 'startAtAsc', arrow: 'icon-arrow-up' },
  ];

  selectedOpt(order: SortRecord): void {
    this.selected = order;
    void this.popover.close(order);
  }
}
