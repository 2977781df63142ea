/*
 * Asks the user to accept a cancellation fee, and returns the answer as the value the modal closes
 * with. The opener passes the terms as a page parameter, and the template shows their percentage
 * and amount. Nothing is cancelled here: the opener has to act on the answer.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { cancelModelPage } from '../pages';

/** Closes with true if the user accepts the fee. */
@Component({
  selector: 'cancel-model',
  imports: [AmountPipe],
  template: `
    <div class="cf-shade"></div>
    <section class="cf-dialog">
      <i class="icon-prompt"></i>
      <h2>您是否确认取消订单？</h2>
      <p class="cf-soft">取消订单将扣除预估价格的{{ cancelRule.proportion }}%费用</p>
      <p class="cf-amount large"><small>共</small>{{ cancelRule.amount | amount }}<small>元</small></p>
      <footer>
        <button type="button" class="cf-button secondary" (click)="modal.close()">取消</button>
        <button type="button" class="cf-button" (click)="modal.close(true)">确认</button>
      </footer>
    </section>
  `,
  styles: `
    .icon-prompt {
      margin-bottom: var(--cf-gap);
      color: var(--cf-mark);
      font-size: 2.5rem;
    }
    .cf-amount {
      margin-top: var(--cf-gap-s);
    }
  `,
})
export class CancelModelPage {
  /**
   * Read once, when the page is created, so the dialog keeps the terms it was opened with.
   */
  protected readonly cancelRule = pageParams(cancelModelPage).cancelRule;
  /**
   * With `true` as the type, a refusal has no value of its own. Openers must test for missing
   * data, not for false.
   */
  protected readonly modal = inject<ModalRef<true>>(ModalRef);
}
