/*
 * Shows the number of people, bed, windows and breakfast of the room from the page parameters, in
 * a card that can be closed.
 */
import { Component } from '@angular/core';
import { pageParams } from '@app/navigation';
import { ClosableCardComponent } from '../../core/closable-card.component';
import { hotelRoomPage } from '../pages';
import { bedOf, breakfastOf, windowsOf } from '../rates';
import { RoomFactsComponent } from '../room-facts.component';

@Component({
  selector: 'hotel-room',
  imports: [ClosableCardComponent, RoomFactsComponent],
  template: '<closable-card [heading]="room.roomName"><room-facts [facts]="facts" /></closable-card>',
})
export class HotelRoomPage {
  protected readonly room = pageParams(hotelRoomPage).hotelInfoParams.hotelRoom;
  /**
   * Worked out once, when the page is created. A `maxPerson` that is missing or 0 is shown as 2人.
   */
  protected readonly facts = {
    可住: `${this.room.maxPerson || 2}人`,
    床型: bedOf(this.room, this.room.items[0]),
    窗户: windowsOf(this.room),
    早餐: breakfastOf(this.room.items[0]),
  };
}
