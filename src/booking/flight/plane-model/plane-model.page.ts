/*
 * Shows the details of a flight in a modal and, if `isOrderList` is set, the old and the new fare
 * with two buttons. The buttons close the modal with a boolean, which is how the answer gets back
 * to whoever opened it: true issues the ticket at the new fare, false cancels that.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { ClosableCardComponent } from '../../core/closable-card.component';
import { planeModelPage } from '../pages';
import { PlanLineComponent } from '../plan-line/plan-line.component';

/** Shows a flight. If the fare of its order has changed, the modal also asks whether the user accepts the new fare. */
@Component({
  selector: 'plane-model-page',
  imports: [AmountPipe, ClosableCardComponent, PlanLineComponent],
  template: `
    <closable-card heading="航班详情">
      <plan-line [flightList]="flightList" />
      @if (isOrderList) {
        <p class="price">
          <span>现价</span>
          <del class="cf-quiet">{{ flightList.oldTicketPrice | amount }}</del>
          <span class="cf-amount"><small>¥</small>{{ flightList.ticketPrice | amount }}</span>
        </p>
        <footer>
          <button type="button" class="cf-button secondary" (click)="modal.close(false)">取消出票</button>
          <button type="button" class="cf-button" (click)="modal.close(true)">确认出票</button>
        </footer>
      }
    </closable-card>
  `,
  styles: `
    .price {
      display: flex;
      align-items: baseline;
      gap: var(--cf-gap-s);
      margin-top: var(--cf-gap);
      padding-top: var(--cf-gap);
      border-top: 1px solid var(--cf-line);

      > :first-child {
        flex: 1;
        text-align: start;
      }

      del {
        font-size: var(--cf-size-small);
      }
    }
  `,
})
export class PlaneModelPage {
  protected readonly params = pageParams(planeModelPage);
  /**
   * Besides the flight's details, this object carries both fares: `oldTicketPrice` is shown struck
   * through, `ticketPrice` as the current one.
   */
  protected readonly flightList = this.params.flightDetail;
  /**
   * The parameter is optional; if it is missing, the modal shows no fares and no buttons.
   */
  protected readonly isOrderList = !!this.params.isOrderList;
  protected readonly modal = inject<ModalRef<boolean>>(ModalRef);
}
