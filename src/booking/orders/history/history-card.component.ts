import { Component, input, output } from '@angular/core';
import { type Yuan } from '@shared/money';
import { PictureDirective } from '../../core/picture.directive';
import { OrderAmountComponent, OrderStampsComponent, OrderStateComponent, type Stamp } from '../marks.components';

/** One record of an order's history. The flight, train or hotel is projected content. */
@Component({
  selector: 'history-card',
  imports: [OrderAmountComponent, OrderStampsComponent, OrderStateComponent, PictureDirective],
  template: `
    <button type="button" class="cf-card" (click)="opened.emit()">
      <order-stamps [stamps]="stamps()" />
      <header>
        <b class="cf-number">{{ when() }}</b>
        @if (state(); as name) {
          <order-state [state]="name" />
        }
      </header>
      <div class="booked"><ng-content /></div>
      <img class="line" picture="list-line.svg" alt="" />
      @if (remark()) {
        <p class="remark">{{ remark() }}</p>
      }
      <footer>
        <span class="updated cf-number">更新于 {{ updated() }}</span>
        @if (amountLabel()) {
          <span>{{ amountLabel() }} <order-amount [amount]="amount()" /></span>
        }
      </footer>
    </button>
  `,
  styleUrls: ['../card.scss', './history-card.component.scss'],
})
export class HistoryCardComponent {
  /** The text at the start of the top line. */
  readonly when = input.required<string>();
  readonly state = input.required<string | undefined>();
  readonly stamps = input<readonly Stamp[]>([]);
  readonly remark = input<string>();
  /** The time of the last change, as a text for the user. */
  readonly updated = input.required<string>();
  readonly amountLabel = input<string>();
  readonly amount = input<Yuan>();
  readonly opened = output();
}
