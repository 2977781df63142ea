/*
 * Turns the allowance templates of one budget line into a row each. The dates and the number of
 * days come from the line, the name and the price from the template. `dailyAmount` works out the
 * share per traveller and day. The total beside it is left out if `titleId` is `ApprovePageType`,
 * but the daily share stays.
 */
import { Component, computed, input } from '@angular/core';
import { type EApproveStatus } from '@models/approval/approval.enums';
import { type BudgetLine } from '@models/approval/trip-approve';
import { ETripType } from '@models/trip/trip.enums';
import { CurrencyIntPipe } from '@ui/pipes/numbers.pipes';
import { ETypePage } from '@pages/approval/pages';
import { TimePipe } from '@ui/pipes/time.pipe';
import { dailyAmount } from './destinations';
import { LineAmountComponent } from './line-amount.component';

/** The travel allowances for one destination of an approval request. */
@Component({
  selector: 'ta-subsidy-item',
  imports: [CurrencyIntPipe, TimePipe, LineAmountComponent],
  template: `
    @let line = item();
    @for (allowance of allowances(); track $index) {
      <div class="cf-row">
        @if (line.type === SUBSIDY) {
          <span class="cf-disc done">补</span>
        }
        <span class="main">
          {{ allowance.name }}
          <small
            >补助日期 {{ line.fromDate | time: 'MM月DD日' }} - {{ line.endDate | time: 'MM月DD日' }}
            {{ line.duringDays | currencyInt }}天</small
          >
          @if (allowance.hasAmount) {
            <small class="cf-yuan">
              @if (allowance.daily) {
                ￥{{ allowance.daily | currencyInt }}/人均.天
              }
              {{ allowance.noSubsidyDaysType === 1 ? '周六日无补助' : '' }}
            </small>
          }
        </span>
        @if (allowance.hasAmount && showsTotals()) {
          <line-amount [price]="allowance.price" [status]="tripApproveStatus()">补助</line-amount>
        }
      </div>
    }
  `,
})
export class TaSubsidyItemComponent {
  readonly item = input.required<BudgetLine>();
  /**
   * Only the length matters, as the number of travellers. A missing or empty list makes
   * `dailyAmount` return undefined, which hides the daily share but not the total.
   */
  readonly staffList = input.required<readonly unknown[] | null | undefined>();
  /** An `ETypePage`: whether the applicant or the approver sees the request. */
  readonly titleId = input.required<number | string>();
  /**
   * Passed on to `LineAmountComponent`, which styles the total by it.
   */
  readonly tripApproveStatus = input.required<EApproveStatus>();

  protected readonly SUBSIDY = ETripType.SUBSIDY;
  /**
   * `titleId` may arrive as text, so it is converted before the strict comparison.
   */
  protected readonly showsTotals = computed(() => Number(this.titleId()) !== ETypePage.ApprovePageType);
  /**
   * For example, a price of 600 without a `subsidyDay`, two travellers and a `duringDays` of 5
   * give a `daily` of 60. Without a positive price, `hasAmount` is false, which hides the daily
   * share, the weekend note and the total.
   */
  protected readonly allowances = computed(() => {
    const { templates, duringDays } = this.item();
    return (templates ?? []).map((template) => ({
      ...template,
      hasAmount: Number(template.price) > 0,
      daily: dailyAmount(template, this.staffList()?.length ?? 0, duringDays),
    }));
  });
}
