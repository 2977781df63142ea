import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { date, formatDate, now } from '@shared/dates';
import { bookedTime } from '../core/car-order';
import { isAhead } from '../core/times';
import { runningOrderPage } from '../pages';

/** Closes with true if the user wants to open the ride. */
@Component({
  selector: 'running-order',
  template: `
    <button type="button" class="cf-shade" aria-label="关闭" (click)="modal.close()"></button>
    <section class="cf-dialog">
      <h2>温馨提示</h2>
      @if (isBooked) {
        <p>您预约的{{ departAt }}的用车订单离用车时间还有{{ times }}分钟</p>
      } @else {
        <p>您有一个用车订单正在进行</p>
      }
      <footer>
        @if (isBooked) {
          <button type="button" class="cf-button secondary" (click)="modal.close()">不进入</button>
        }
        <button type="button" class="cf-button" (click)="modal.close(true)">进入</button>
      </footer>
    </section>
  `,
  styles: '.cf-dialog { margin-top: 28vh }',
})
export class RunningOrderPage {
  private readonly order = pageParams(runningOrderPage).order;
  protected readonly modal = inject<ModalRef<true>>(ModalRef);

  /** After the booked time, the ride is shown like any other running ride. */
  protected readonly isBooked = isAhead(bookedTime(this.order));
  protected readonly departAt = formatDate(this.order.departAt, 'MM月DD日 HH:mm');
  /** Whole minutes until the departure. */
  protected readonly times = date(this.order.departAt).diff(now(), 'minute');
}
