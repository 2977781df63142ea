/*
 * Draws one travel policy as a button with its name, regions, number of subsidy templates and
 * number of staff. It loads nothing and leaves the reaction to a click to its parent.
 */
import { Component, input, output } from '@angular/core';
import { type PolicyRow } from './travel-policies.service';

@Component({
  selector: 'policy-row',
  template: `
    <button type="button" class="cf-row" [disabled]="!row()" (click)="picked.emit()">
      <span class="main">
        <span class="cf-cut">{{ row()?.policy?.name }}</span>
        @if (row(); as known) {
          <small
            >国内、{{ known.policy.isOpenAbroad ? '国际、' : '' }}{{ (known.subsidy ?? []).length }}项补助模板</small
          >
        }
      </span>
      @if (row(); as known) {
        <span class="end cf-number">{{ known.usernum ?? '–' }}人</span>
      }
      <i class="icon-drop-right"></i>
    </button>
  `,
  styles: `
    .cf-cut {
      display: block;
    }
  `,
})
export class PolicyRowComponent {
  /** Undefined in the row for the default policy if the company has no default policy. */
  readonly row = input<PolicyRow>();
  /**
   * Carries no value, so the parent has to know which row it bound. It can't fire while `row` is
   * undefined, because the button is then disabled, and the index page relies on that for
   * `defaultRow!`.
   */
  readonly picked = output();
}
