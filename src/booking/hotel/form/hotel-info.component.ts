/*
 * Shows a card with the chosen room, the days and nights of the stay, the bed and breakfast, and
 * the hotel's address. What it shows comes from two inputs, and the number of nights is given by
 * the parent, not counted from the dates. A tap on the button opens the room's details over the
 * page, with the same parameters.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Overlays } from '@app/navigation';
import { formatDate } from '@shared/dates';
import { PictureDirective } from '../../core/picture.directive';
import { hotelRoomPage } from '../pages';
import { bedOf, breakfastOf } from '../rates';
import { type HotelInfoParams } from './form-params';

@Component({
  selector: 'hotel-info',
  imports: [PictureDirective],
  template: `
    @let booked = hotelInfoParams();
    <section class="cf-card padded">
      <header class="cf-head">
        <h2>{{ booked.hotelRoom.roomName }}</h2>
        <button type="button" (click)="roomDetail()">房型详情<i class="icon-drop-right"></i></button>
      </header>
      <img picture="list-line.svg" alt="" />
      <p class="stay cf-number">
        <span
          >入住 <b>{{ dayOf(booked.checkInDate) }}</b></span
        >
        <span
          >离店 <b>{{ dayOf(booked.checkOutDate) }}</b></span
        >
        <span>共{{ nights() }}晚</span>
      </p>
      <p>{{ bed() }}</p>
      <small class="cf-soft">{{ booked.hotelAddress }}</small>
    </section>
  `,
  styles: `
    button {
      flex: none;
      min-height: var(--cf-touch);
      margin-block: calc(-1 * var(--cf-gap));
      color: var(--cf-action-text);
      font-size: var(--cf-size-small);
    }
    img {
      display: block;
      width: 100%;
      height: 2px;
      margin-block: var(--cf-gap-xs) var(--cf-gap);
      object-fit: cover;
    }
    .stay {
      display: flex;
      flex-wrap: wrap;
      column-gap: var(--cf-gap);
    }
    p {
      margin-bottom: var(--cf-gap-xs);
      font-size: var(--cf-size-small);
    }
  `,
})
export class HotelInfoComponent {
  readonly hotelInfoParams = input.required<HotelInfoParams>();
  readonly nights = input.required<number>();

  private readonly overlays = inject(Overlays);

  /**
   * Bed and breakfast are read from the room's first rate. The text is kept until the input
   * receives another object.
   */
  protected readonly bed = computed(() => {
    const room = this.hotelInfoParams().hotelRoom;
    return `${bedOf(room, room.items[0])} ${breakfastOf(room.items[0])}`;
  });

  /**
   * Formats the day in the hotel's time zone. Midnight in Shanghai is still 16:00 of the previous
   * day in UTC, so a device's own zone could show the wrong date.
   */
  protected dayOf(day: string): string {
    return formatDate(day, 'MM月DD日', this.hotelInfoParams().timezone);
  }

  roomDetail(): void {
    const hotelInfoParams = this.hotelInfoParams();
    // `HotelRoomPage` reads the room from the `hotelInfoParams` key of these parameters, so both
    // must use the same name.
    this.overlays.modal(hotelRoomPage, { hotelInfoParams }, { cover: 'clear', label: '房型详情' });
  }
}
