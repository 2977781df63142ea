/*
 * Draws one offer as a card and turns taps into events without changing the offer itself. The
 * offer and two flags come in as inputs, and the heading is derived from the offer. Taps bubble up
 * to the listener on the host, where `selected` picks one of three events. The other two handlers
 * stop their tap before it gets that far.
 */
import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { EStepType } from '@models/recommendation/recommendation.enums';
import { type JourneyOffer } from '@models/recommendation/travel-route';
import { bookingKinds } from '@shared/booking-kinds';
import { date, daysBetween } from '@shared/dates';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type RouteRecord, type StayRecord } from '../solutions';
import { headOf } from './card-head';
import { CityTimePipe } from './city-time.pipe';
import { DurationTimePipe } from './duration-time.pipe';

/**
 * A departure at 08:00 and an arrival at 10:15 give 135. A difference of 0 or NaN becomes an empty
 * string, which `DurationTimePipe` hands back unchanged.
 */
const minutesOf = ({ departTime, arrivalTime }: JourneyOffer) =>
  date(arrivalTime).diff(date(departTime), 'minute') || '';

/** The card of a recommended flight, train or hotel. */
@Component({
  selector: 'recommend-item',
  imports: [AmountPipe, CfIconComponent, CityTimePipe, DurationTimePipe],
  templateUrl: './recommend-item.component.html',
  styleUrl: './recommend-item.component.scss',
  host: { '[class.cf-tappable]': '!isDetail()', '(click)': 'selected($event)' },
})
export class RecommendItemComponent {
  readonly item = input<RouteRecord | null>();
  /** Whether the card is in the list of other offers, where a tap chooses the offer. */
  readonly isChange = input(false, { transform: booleanAttribute });
  /** Whether the user has already accepted the offer. */
  readonly isDetail = input(false, { transform: booleanAttribute });

  readonly changeItem = output<RouteRecord>();
  readonly useItem = output<RouteRecord>();
  readonly disUseItem = output<RouteRecord>();
  readonly showHotelDetailItem = output<StayRecord>();
  readonly selectedChanged = output<RouteRecord>();

  protected readonly EStepType = EStepType;
  protected readonly bookingKinds = bookingKinds;
  protected readonly daysBetween = daysBetween;
  protected readonly minutesOf = minutesOf;
  protected readonly head = computed(() => headOf(this.item()));
  protected readonly canBeTaken = computed(() => !this.isChange() && !this.isDetail());

  /** Handles taps on the checkbox and on the card, except on the price at the top. */
  protected selected(tap: Event): void {
    const [item, target] = [this.item(), tap.target as Element];
    // The listener is on the host, so taps on the whole card arrive here and have to be filtered.
    // `closest` also looks above the card, so an `.inert` ancestor would switch the card off too.
    if (!item || !target.closest('.marker, article') || target.closest('.inert')) return;
    // `isChange` is tested first, so in the list of other offers `isUse` has no influence.
    // Elsewhere `isUse` makes the same tap give up or take the offer, and the parent must update
    // it.
    if (this.isChange()) this.selectedChanged.emit(item);
    else if (item.isUse) this.disUseItem.emit(item);
    else this.useItem.emit(item);
  }

  protected change(item: RouteRecord, tap: Event): void {
    // Otherwise the tap would also reach `selected`, and one tap could both change the offer and
    // take it.
    tap.stopPropagation();
    this.changeItem.emit(item);
  }

  protected showHotelDetail(item: StayRecord, tap: Event): void {
    // Looking at the details must not count as a tap on the card, which could take or give up the
    // stay.
    tap.stopPropagation();
    this.showHotelDetailItem.emit(item);
  }
}
