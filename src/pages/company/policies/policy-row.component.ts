import { Component, input, output } from '@angular/core';
import { type PolicyRow } from './travel-policies.service';

/** A policy in a list. */
@Component({
  selector: 'policy-row',
  template: `
    <button type="button" class="cf-row" [disabled]="!row()" (click)="picked.emit()">
      @let policy = row()?.policy;
      <span class="main">
        <span class="cf-cut">{{ policy?.name }}</span>
        <small>国内、{{ policy?.isOpenAbroad ? '国际、' : '' }}{{ row()?.subsidy?.length }}项补助模板</small>
      </span>
      <span class="end cf-number">{{ row()?.usernum ?? 0 }}人</span>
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
  /** None stands for a default policy that the company has not set. */
  readonly row = input<PolicyRow>();
  readonly picked = output();
}
