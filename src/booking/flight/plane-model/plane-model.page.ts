import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { planeModelPage } from '../pages';
import { PlanLineComponent } from '../plan-line/plan-line.component';

/** One flight over the dimmed page; for an order whose fare has changed, with the question whether it is still wanted. */
@Component({
  selector: 'plane-model-page',
  imports: [AmountPipe, PlanLineComponent],
  template: `
    <div class="cf-shade"></div>
    <section [class.asks]="isOrderList">
      <plan-line [flightList]="flightList" [getTicket]="!!params.getTicket" [isOrderList]="isOrderList" />
      @if (isOrderList) {
        <p class="price">
          <span>现价</span>
          <del class="cf-quiet">{{ flightList.oldTicketPrice }}</del>
          <span class="cf-amount"><small>￥</small>{{ flightList.ticketPrice | amount }}</span>
        </p>
        <footer>
          <button type="button" class="cf-button quiet" (click)="modal.close(false)">取消出票</button>
          <button type="button" class="cf-button quiet" (click)="modal.close(true)">确认出票</button>
        </footer>
      }
    </section>
    <button type="button" class="cf-icon-button" aria-label="关闭" (click)="modal.close()">
      <i class="icon-shut"></i>
    </button>
  `,
  styleUrl: './plane-model.page.scss',
})
export class PlaneModelPage {
  protected readonly params = pageParams(planeModelPage);
  protected readonly flightList = this.params.flightDetail;
  protected readonly isOrderList = !!this.params.isOrderList;
  protected readonly modal = inject<ModalRef<boolean>>(ModalRef);
}
