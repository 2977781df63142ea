/*
 * Looks up the payer's name through `PayerService` and shows it in a row that ends with the
 * parent's content. If the lookup fails, an error text takes the name's place.
 */
import { Component, inject, input } from '@angular/core';
import { loadedFor } from '@ui/loaded-for';
import { type Payer, PayerService } from './payer.service';

/** Shows who pays for a trip: a department, project or cost centre. */
@Component({
  selector: 'project',
  template: `
    @if (project()) {
      <span class="cf-row">
        <span class="cf-disc"><i class="icon-cost-center"></i></span>
        <span class="main"
          >结算中心<small>{{ name.state === 'failed' ? '加载失败' : name.value }}</small></span
        >
        <ng-content />
      </span>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .cf-row {
      background: none;
    }
    small {
      min-height: 1.5em;
    }
  `,
})
export class ProjectComponent {
  /**
   * Null or undefined hides the row. An empty object still shows it.
   */
  readonly project = input.required<Payer | null | undefined>();

  private readonly payers = inject(PayerService);
  /**
   * A missing payer is passed through without a lookup.
   */
  protected readonly name = loadedFor(this.project, async (payer) => payer && this.payers.nameOf(payer));
}
