/*
 * Shows one stay as a modal dialog with its room, dates, cancellation rule and a link for calling
 * the hotel. The stay comes in as an input that the template only reads. The one event that goes
 * out says that the user has tapped the close button.
 */
import { Component, type ElementRef, afterNextRender, input, output, viewChild } from '@angular/core';
import { TimePipe } from '@ui/pipes/time.pipe';
import { type StayRecord } from '../solutions';

/** Lies over a whole page and tells more about a stay. It never hides itself: its page takes it away. */
@Component({
  selector: 'hotel-detail-info',
  imports: [TimePipe],
  template: `
    @let stay = hotelDetail().route;
    <section class="cf-dialog">
      <h2>酒店详情</h2>
      <p class="rule">
        @if (stay.cancellation) {
          <i class="icon-info"></i>
        }
        {{ stay.cancellation }}
      </p>
      <h3>{{ stay.name }}</h3>
      <p>{{ stay.address }}</p>
      <h3>{{ stay.roomType }}</h3>
      <p>
        {{ stay.checkInDate | time: 'MM月DD日' }}入住 {{ stay.checkOutDate | time: 'MM月DD日' }}离开 共{{
          stay.duringDays
        }}晚
      </p>
      <p>{{ stay.roomSize }}m<sup>2</sup> {{ stay.bedType }} {{ stay.windowType }} {{ stay.meals }}</p>
      <footer>
        <a class="cf-button secondary" [href]="'tel:' + (stay.telephone ?? '')"><i class="icon-phone"></i>联系商家</a>
      </footer>
    </section>
    <button #close type="button" class="cf-icon-button" aria-label="关闭" (click)="closeRecommend()">
      <i class="icon-shut"></i>
    </button>
  `,
  styleUrl: './hotel-detail-info.component.scss',
  host: { role: 'dialog', 'aria-modal': 'true', 'aria-label': '酒店详情' },
})
export class HotelDetailInfoComponent {
  readonly hotelDetail = input.required<StayRecord>();
  /**
   * The value is a constant, so a listener that needs the stay has to remember which one it passed
   * in.
   */
  readonly closeRecommendEmit = output<true>();

  private readonly close = viewChild.required<ElementRef<HTMLElement>>('close');

  constructor() {
    // The button exists only after the first render, so a direct call in the constructor would
    // fail. The callback runs once per instance: passing another stay to the same instance doesn't
    // move the focus again.
    afterNextRender(() => this.close().nativeElement.focus());
  }

  protected closeRecommend(): void {
    this.closeRecommendEmit.emit(true);
  }
}
