/*
 * Shows one hotel of the list as a button with its photo, name, score, address and lowest price. A
 * hotel without a photo gets a drawing, and one without a price gets 暂无报价. The row requests and
 * opens nothing itself: a tap is passed to the parent, which decides what follows.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { isPriced } from '@shared/money';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { MHotelLevel } from '../../core/booking.enums';
import { PictureDirective } from '../../core/picture.directive';
import { type HotelSummary } from '../client/hotel';
import { HotelScoreComponent } from '../hotel-score.component';

/** The list may have hundreds of rows, so a row uses `OnPush`, and its photo loads when the row is visible. */
@Component({
  selector: 'hotel-row',
  imports: [AmountPipe, HotelScoreComponent, PictureDirective],
  template: `
    @let it = hotel();
    <button type="button" class="cf-card" (click)="chosen.emit()">
      @if (it.thumbImage?.url; as url) {
        <img loading="lazy" decoding="async" alt="" [src]="url" />
      } @else {
        <img picture="hotel_img_bg2.svg" alt="" />
      }
      <span class="facts">
        <b>{{ it.hotelName }}</b>
        <hotel-score [rating]="it.rating" [level]="MHotelLevel[it.star]" />
        @if (showsDistance() && it.distance) {
          <small class="cf-cut">距地标直线距离{{ it.distance }}米</small>
        }
        <small class="cf-cut">{{ it.chineseAddress || it.districtZoneName }}</small>
        @let price = it.tmcPrice?.price?.value;
        @if (isPriced(price)) {
          <span class="cf-amount"><small>￥</small>{{ price | amount }}<small class="cf-quiet">起</small></span>
        } @else {
          <small class="cf-soft">暂无报价</small>
        }
      </span>
    </button>
  `,
  styleUrl: './hotel-row.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HotelRowComponent {
  /**
   * Under `OnPush`, a new object makes the row update, while a change inside the old one can go
   * unseen.
   */
  readonly hotel = input.required<HotelSummary>();
  /**
   * Even when this is true, a missing distance or one of 0 is not shown.
   */
  readonly showsDistance = input(false);
  /**
   * Emits no value, so the parent must know which hotel the row belongs to.
   */
  readonly chosen = output();

  /**
   * A template can use only members of its class, so the imported enum and function are repeated
   * as fields.
   */
  protected readonly MHotelLevel = MHotelLevel;
  protected readonly isPriced = isPriced;
}
