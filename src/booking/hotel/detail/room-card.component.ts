import { Component, computed, input, model, output } from '@angular/core';
import { AboutDirective } from '@ui/about.directive';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { PictureDirective } from '../../core/picture.directive';
import { type HotelRateItem, type HotelRoom } from '../client/hotel';
import { breakfastOf, canBook, floorsOf, isFull, lowAverage, lowPrice, windowsOf } from '../rates';

const ratesAtFirst = 5;

/** A tap on the card shows or hides the room's rates. */
@Component({
  selector: 'room-card',
  imports: [AboutDirective, AmountPipe, PictureDirective],
  templateUrl: './room-card.component.html',
  styleUrl: './room-card.component.scss',
})
export class RoomCardComponent {
  readonly room = input.required<HotelRoom>();
  /**
   * Whether open cards show all their rates. All cards share this value. Opening or closing a card sets it to false.
   */
  readonly showAll = model(false);
  readonly details = output<HotelRateItem>();
  readonly prices = output<HotelRateItem>();
  readonly reserve = output<HotelRateItem>();

  protected toggle = false;
  protected readonly says = { breakfastOf, canBook, floorsOf, isFull, lowAverage, lowPrice, windowsOf };
  protected readonly hasMany = computed(() => (this.room().items?.length ?? 0) > ratesAtFirst);
  protected readonly rates = computed(() => this.room().items?.slice(0, this.showAll() ? undefined : ratesAtFirst));

  protected flip(): void {
    this.toggle = !this.toggle;
    this.showAll.set(false);
  }
}
