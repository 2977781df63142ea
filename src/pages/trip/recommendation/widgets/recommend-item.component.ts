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

/** From departure to arrival, with the wait for a connection. */
const minutesOf = ({ departTime, arrivalTime }: JourneyOffer) =>
  date(arrivalTime).diff(date(departTime), 'minute') || '';

/** The card of a flight, a train or a stay. It only reports taps; what follows is its page's to decide. */
@Component({
  selector: 'recommend-item',
  imports: [AmountPipe, CfIconComponent, CityTimePipe, DurationTimePipe],
  templateUrl: './recommend-item.component.html',
  styleUrl: './recommend-item.component.scss',
  host: { '(click)': 'selected($event)' },
})
export class RecommendItemComponent {
  readonly item = input<RouteRecord | null>();
  /** One of the offers to choose from in place of a route. */
  readonly isChange = input(false, { transform: booleanAttribute });
  /** A route that was adopted. */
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

  /** A tap on the marker or the card, but not on the price in its head. */
  protected selected(tap: Event): void {
    const [item, target] = [this.item(), tap.target as Element];
    if (!item || !target.closest('.marker, article') || target.closest('.inert')) return;
    if (this.isChange()) this.selectedChanged.emit(item);
    else if (item.isUse) this.disUseItem.emit(item);
    else this.useItem.emit(item);
  }

  protected change(item: RouteRecord, tap: Event): void {
    tap.stopPropagation();
    this.changeItem.emit(item);
  }

  protected showHotelDetail(item: StayRecord, tap: Event): void {
    tap.stopPropagation();
    this.showHotelDetailItem.emit(item);
  }
}
