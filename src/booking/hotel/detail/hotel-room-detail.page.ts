import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { hotelRoomDetailPage } from '../pages';
import { bedOf, breakfastOf, canBook, cancellationRule, floorsOf, getHotelPrice, stayPrice, windowsOf } from '../rates';
import { RoomFactsComponent } from '../room-facts.component';

/** The details of one rate. The modal closes with true if the user wants to book this rate. */
@Component({
  imports: [AmountPipe, RoomFactsComponent],
  templateUrl: './hotel-room-detail.page.html',
  styleUrl: './hotel-room-detail.page.scss',
})
export class HotelRoomDetailPage {
  private readonly modal = inject<ModalRef<boolean>>(ModalRef);
  private readonly hotelRoom = pageParams(hotelRoomDetailPage).hotelRoom;

  protected readonly bed = pageParams(hotelRoomDetailPage).bed;
  protected readonly canBook = canBook;
  protected readonly rule = cancellationRule(this.bed, pageParams(hotelRoomDetailPage).timezone);
  /** For one room and all nights. */
  protected readonly total = stayPrice(getHotelPrice(this.bed));
  protected readonly facts = {
    面积: !!this.hotelRoom.area && `${this.hotelRoom.area}㎡`,
    可住: !!this.hotelRoom.maxPerson && `${this.hotelRoom.maxPerson}人`,
    楼层: floorsOf(this.hotelRoom),
    床型: bedOf(this.hotelRoom, this.bed),
    窗户: windowsOf(this.hotelRoom),
    早餐: breakfastOf(this.bed),
    宽带: '免费wifi',
  };

  onDidDismiss(): void {
    void this.modal.close(false);
  }

  reserve(): void {
    void this.modal.close(true);
  }
}
