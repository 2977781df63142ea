import { Component, input, output } from '@angular/core';
import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';
import { AboutDirective } from '@ui/about.directive';
import { CountDownComponent } from '../../core/count-down/count-down.component';
import { PictureDirective } from '../../core/picture.directive';
import { OrderAmountComponent, OrderStampsComponent, OrderStateComponent, type Stamp } from '../marks.components';
import { type Trade, isClosed } from '../../core/trade';

/** The ticket or room of one person. */
interface CardTicket {
  orderId: string;
  name?: string;
  /** The name of the cabin, the seat or the room. */
  grade?: string;
  payPrice?: Yuan;
}

/** Flights, trains and hotels each have a function that creates this data. */
export interface OrderCard {
  /** The object of the loaded order, not a copy, because the page changes it when the countdown ends. */
  trade: Trade;
  /** The text of the order's state. Undefined if the card shows a deadline or another mark instead. */
  state?: string;
  offersPayment: boolean;
  greyed: boolean;
  stamps: Stamp[];
  /** The names of all travellers. */
  names?: string;
  /** If the list is empty, the card isn't shown. */
  tickets: readonly CardTicket[];
}

/** The flight, train or hotel is projected content. Buttons with the class `mark` go to the end of the top line. */
@Component({
  selector: 'order-card',
  imports: [
    AboutDirective,
    CountDownComponent,
    OrderAmountComponent,
    OrderStampsComponent,
    OrderStateComponent,
    PictureDirective,
  ],
  templateUrl: './order-card.component.html',
  styleUrls: ['../card.scss', './order-card.component.scss'],
  host: { class: 'cf-tappable', '(click)': 'tapped($event)' },
})
export class OrderCardComponent {
  readonly card = input.required<OrderCard>();
  /** The text at the start of the top line. */
  readonly when = input.required<string>();
  /** The label of the travellers, such as 登机人. */
  readonly people = input.required<string>();
  /** If true, a tap on the names of several people opens the first ticket. Otherwise the tap shows all tickets. */
  readonly namesOpen = input(false);

  /** Emits the `orderId` of the ticket to open. */
  readonly opened = output<string>();
  readonly pay = output();
  readonly expired = output<Time>();

  /** Whether the user has opened the card's list of tickets. */
  protected flag = false;

  protected get isExpired(): boolean {
    return isClosed(this.card().trade);
  }

  protected namesTapped(): void {
    if (this.namesOpen()) this.opened.emit(this.card().tickets[0].orderId);
    else this.flag = !this.flag;
  }

  protected tapped({ target }: Event): void {
    const { tickets } = this.card();
    if (tickets.length === 1 && !(target as Element).closest('button')) this.opened.emit(tickets[0].orderId);
  }
}
