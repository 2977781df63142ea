import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { recommendHotelPage } from '../pages';
import { CityTimePipe } from '../widgets/city-time.pipe';

@Component({
  imports: [CityTimePipe],
  template: `
    <div class="cf-shade"></div>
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
        {{ stay.checkInDate | cityTime: 'MM月DD日' : stay.city }}入住
        {{ stay.checkOutDate | cityTime: 'MM月DD日' : stay.city }}离开 共{{ stay.duringDays }}晚
      </p>
      <p>{{ stay.roomSize }}m<sup>2</sup> {{ stay.bedType }} {{ stay.windowType }} {{ stay.meals }}</p>
      @if (stay.telephone; as telephone) {
        <footer>
          <a class="cf-button secondary" [href]="'tel:' + telephone"><i class="icon-phone"></i>联系商家</a>
        </footer>
      }
    </section>
    <button type="button" class="cf-icon-button" aria-label="关闭" (click)="close()">
      <i class="icon-shut"></i>
    </button>
  `,
  styleUrl: './recommend-hotel.page.scss',
})
export class RecommendHotelPage {
  private readonly modal = inject(ModalRef);
  protected readonly stay = pageParams(recommendHotelPage).stay;

  protected close(): void {
    void this.modal.close();
  }
}
