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
  /** The cabin, seat or room. */
  grade?: string;
  payPrice?: Yuan;
}

/** What a card shows of an order. Each kind has a function of its own that works it out. */
export interface OrderCard {
  /** The loaded record itself: a count-down closes it in place. */
  trade: Trade;
  /** The word for its state; none where the card names no state. */
  state?: string;
  offersPayment: boolean;
  greyed: boolean;
  stamps: Stamp[];
  /** Of all who travel. */
  names?: string;
  /** An order without any has no card. */
  tickets: readonly CardTicket[];
}

/** An order in a list. Inside go what was booked, and buttons with the class `mark` for the end of the top line. */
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
  host: { '(click)': 'tapped($event)' },
})
export class OrderCardComponent {
  readonly card = input.required<OrderCard>();
  /** The start of the top line. */
  readonly when = input.required<string>();
  /** What those who travel are called: "登机人". */
  readonly people = input.required<string>();
  /** Whether a tap on the names of several people opens the first one's ticket, and not their rows. */
  readonly namesOpen = input(false);

  /** With the number of a ticket. */
  readonly opened = output<string>();
  readonly pay = output();
  readonly expired = output<Time>();

  /** Whether the rows of several people are shown. */
  protected flag = false;

  protected get isExpired(): boolean {
    return isClosed(this.card().trade);
  }

  protected namesTapped(): void {
    if (this.namesOpen()) this.opened.emit(this.card().tickets[0].orderId);
    else this.flag = !this.flag;
  }

  /** The card of one person opens wherever it is tapped, but on its buttons. */
  protected tapped({ target }: Event): void {
    const { tickets } = this.card();
    if (tickets.length === 1 && !(target as Element).closest('button')) this.opened.emit(tickets[0].orderId);
  }
}
