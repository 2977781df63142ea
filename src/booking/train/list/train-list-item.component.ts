/*
 * Shows one train of the results with its seats, and takes the user from a seat to the booking
 * form. The inputs beyond the train aren't needed for the choice of a seat, apart from the number
 * of travellers; they are collected here to be passed on to `trainDetailPage`. Before that,
 * `reserve` compares the seats left with the size of the group and shows an alert if they are too
 * few.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Overlays, PageStack, Tap } from '@app/navigation';
import { daysBetween } from '@shared/dates';
import { AboutDirective } from '@ui/about.directive';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TimePipe } from '@ui/pipes/time.pipe';
import { type BookingContact, type BookingSearch, type OrderOptions } from '../../core/booking-search';
import { ETrainSeatTypeText } from '../../core/booking.enums';
import { ESupplierNameText } from '../../core/order.enums';
import { DurationTimePipe } from '../../core/pipes/times.pipes';
import { hasTooFewSeats, seatsText } from '../../core/results/seats';
import { type BookingTraveller } from '../../core/traveller';
import { trainDetailPage } from '../pages';
import { type TmcSeat, type TrainItem } from '../train';

/** A tap on the train shows its seats. */
@Component({
  selector: 'train-list-item',
  imports: [AboutDirective, AmountPipe, DurationTimePipe, TimePipe],
  templateUrl: './train-list-item.component.html',
  styleUrl: '../../core/results/result-row.scss',
})
export class TrainListItemComponent {
  readonly trainItem = input.required<TrainItem>();
  readonly searchObj = input.required<BookingSearch>();
  readonly contact = input.required<BookingContact>();
  readonly travellerList = input<BookingTraveller[]>();
  readonly travellerNote = input<string>();
  readonly orderOptions = input<OrderOptions>();
  readonly tripId = input<string>();
  readonly detailId = input<string>();

  protected readonly ESupplierNameText = ESupplierNameText;
  protected readonly ETrainSeatTypeText = ETrainSeatTypeText;
  protected readonly seatsText = seatsText;
  /**
   * Depends on the input signal, so it is computed again when the row gets another train, but not
   * when `toggle` changes inside the same one.
   */
  protected readonly day = computed(() => daysBetween(this.trainItem().departureTime, this.trainItem().arrivalTime));

  private readonly overlays = inject(Overlays);
  private readonly stack = inject(PageStack);
  /**
   * One per row, shared by all its seats.
   */
  private readonly reserving = new Tap();

  /**
   * Asks for a single seat. An offer with one seat left isn't sold out here, yet `reserve` refuses
   * it to a group of two.
   */
  protected isSoldOut({ seatInfo }: TmcSeat): boolean {
    return hasTooFewSeats(seatInfo.seatCount, 1);
  }

  /**
   * Changes the train object itself, not a copy in the row. The row therefore stays open after
   * sorting, as long as the list keeps the same object.
   */
  protected toggleShow(train: TrainItem): void {
    train.toggle = !train.toggle;
  }

  protected reserve(trainDetail: TrainItem, seatDetail: TmcSeat): Promise<boolean> {
    return this.reserving.open(() => {
      // The input is optional, but the form requires a list, so a missing one becomes empty.
      const travellerList = this.travellerList() ?? [];
      if (hasTooFewSeats(seatDetail.seatInfo.seatCount, travellerList.length)) {
        const subTitle = '剩余票量过少，无法满足您的需求，请选择其他车次/席别';
        return this.overlays.alert({ subTitle, buttons: ['确定'] }).closed;
      }
      // The inputs are read at the time of the tap, so the form gets their latest values.
      return this.stack.push(trainDetailPage, {
        ...{ trainDetail, seatDetail, travellerList, travellerNote: this.travellerNote() },
        ...{ searchObj: this.searchObj(), contact: this.contact(), orderOptions: this.orderOptions() },
        ...{ tripId: this.tripId(), detailId: this.detailId() },
      });
    });
  }
}
