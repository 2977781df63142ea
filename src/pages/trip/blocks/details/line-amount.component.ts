/*
 * Shows a price after a yuan sign, with the parent's content as the label. The approval status
 * only changes the style: a rejected amount is struck through and a cancelled one has a quieter
 * colour.
 */
import { Component, input } from '@angular/core';
import { EApproveStatus } from '@models/approval/approval.enums';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';

/** An amount in a budget, with a label below. */
@Component({
  selector: 'line-amount',
  imports: [MoneyPipe],
  template: `
    <span class="cf-amount" [class.rejected]="status() === states.REJECT" [class.cancelled]="status() === states.CANCEL"
      ><small>￥</small>{{ price() | money }}</span
    >
    <small class="cf-soft"><ng-content /></small>
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
      justify-items: end;
    }
    .cf-amount {
      font-size: var(--cf-size-title);
    }
    .rejected {
      color: var(--cf-text-soft);
      text-decoration: line-through;
    }
    .cancelled {
      color: var(--cf-text-quiet);
    }
  `,
})
export class LineAmountComponent {
  readonly price = input.required<number | string | undefined>();
  readonly status = input.required<EApproveStatus>();

  /**
   * A template can only reach members of its class, so the enum needs a field here.
   */
  protected readonly states = EApproveStatus;
}
