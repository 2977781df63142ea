/*
 * Shows one ticket of a booking as a card. The parent passes in the ticket and the kind of
 * journey, and the template turns the numeric codes into texts with lookup tables. The card
 * doesn't navigate: a click on its button goes through `goDetail`, which hands the order number to
 * the parent.
 */
import { Component, input, output } from '@angular/core';
import { type JourneyKind } from '@shared/booking-kinds';
import { IdCardChange } from '@ui/pipes/names.pipes';
import { type ECertificateType, ECertificateTypeText, ETrainSeatTypeText } from '../booking.enums';

/** One traveller's ticket in a booking. */
export interface TicketLine {
  /** Each ticket of a booking has its own order number. */
  orderId?: string;
  passengerName?: string;
  phoneNumber?: string;
  /**
   * A key of `ETrainSeatTypeText`. The `!` in the template only satisfies the type checker, so a
   * missing value is looked up as undefined.
   */
  seatType?: number;
  seatNum?: string;
  cardType?: ECertificateType;
  /**
   * Goes through `identify_change` before it is displayed.
   */
  idCard?: string;
  /**
   * Null and undefined are rendered as nothing, so the label then stands alone.
   */
  ticketNo?: string | null;
}

/**
 * The `Record` type forces a label for each kind of journey, so a new kind doesn't compile until
 * it has one here.
 */
const numberLabels: Record<JourneyKind, string> = { plane: '票号：', train: '取票号：' };

@Component({
  selector: 'order-info',
  imports: [IdCardChange],
  template: `
    @let ticket = order();
    <section class="cf-card padded">
      <p>
        <b>{{ ticket.passengerName }}</b>
        <span>{{ ETrainSeatTypeText[ticket.seatType!] }} {{ ticket.seatNum }}</span>
      </p>
      <p class="cf-soft cf-number">
        <small>{{ ECertificateTypeText[ticket.cardType!] }} {{ ticket.idCard | identify_change }}</small>
        <small>{{ ticket.phoneNumber }}</small>
      </p>
      <p class="ticket cf-number">
        <span>{{ numberLabels[tripType()] }}{{ ticket.ticketNo }}</span>
        @if (!isTrainOrderDetail()) {
          <button type="button" class="cf-button secondary small" (click)="goDetail()">查看详情</button>
        }
      </p>
    </section>
  `,
  styles: `
    p {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      column-gap: var(--cf-gap);
      overflow-wrap: anywhere;
    }
    .cf-soft {
      margin-top: var(--cf-gap-xs);
    }
    .ticket {
      margin-top: var(--cf-gap);
      padding-top: var(--cf-gap);
      border-top: 1px solid var(--cf-line);
    }
  `,
})
export class OrderInfoComponent {
  readonly order = input.required<TicketLine>();
  /**
   * Selects the label before the ticket number: "plane" gives 票号：, "train" gives 取票号：.
   */
  readonly tripType = input.required<JourneyKind>();
  /** If true, the page already shows the ticket's order, so the card has no button for it. */
  readonly isTrainOrderDetail = input(false);
  /** Emits the ticket's `orderId`. */
  readonly detailAsked = output<string>();

  /**
   * Templates reach only members of the class, so the imported tables and this constant are
   * repeated as fields.
   */
  protected readonly numberLabels = numberLabels;
  protected readonly ECertificateTypeText = ECertificateTypeText;
  protected readonly ETrainSeatTypeText = ETrainSeatTypeText;

  /**
   * Without an `orderId` it emits an empty text, so a listener gets a string in either case and
   * has to expect an empty one.
   */
  goDetail(): void {
    this.detailAsked.emit(this.order().orderId ?? '');
  }
}
