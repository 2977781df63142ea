import { Component, ElementRef, type OnInit, inject, viewChild } from '@angular/core';
import { Overlays, type PageHooks, PageStack, fetchAhead, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { date, daysBetween } from '@shared/dates';
import { EventBus } from '@shared/event-bus';
import { PageStateComponent } from '@ui/page-state.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { priceModelPage } from '../../budget/pages';
import { bookingTap } from '../../core/booking-tap';
import { CallbackPipe } from '../../core/pipes/lists.pipes';
import { WeekdayPipe } from '../../core/pipes/times.pipes';
import { hotelDetailCancel } from '../../entry';
import { type HotelDetail, type HotelRateItem, type HotelRoom } from '../client/hotel';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { formParams } from '../form/form-params';
import { HotelScoreComponent } from '../hotel-score.component';
import { hotelDetailPage, hotelInformationPage, hotelRoomDetailPage, hotelSubmitPage } from '../pages';
import { getHotelPrice } from '../rates';
import { StayDates } from '../stay-dates';
import { type StayDays } from './detail-params';
import { HotelPhotosComponent } from './hotel-photos.component';
import { RoomCardComponent } from './room-card.component';

const economy = '二星及以下/经济';

/** One hotel with its rooms and rates for a stay, which can be moved by a few days. */
@Component({
  selector: 'hotel-detail',
  imports: [
    CallbackPipe,
    HotelPhotosComponent,
    HotelScoreComponent,
    IonContent,
    IonHeader,
    PageStateComponent,
    RoomCardComponent,
    TimePipe,
    WeekdayPipe,
  ],
  templateUrl: './hotel-detail.page.html',
  styleUrl: './hotel-detail.page.scss',
})
export class HotelDetailPage implements OnInit, PageHooks {
  private readonly params = pageParams(hotelDetailPage);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly bus = inject(EventBus);
  private readonly hotels = inject(HotelReserveService);
  private readonly photos = viewChild(HotelPhotosComponent);
  private readonly header = viewChild.required(HotelPhotosComponent, { read: ElementRef });
  private readonly dates = new StayDates(this.params.defaultTime);
  private readonly loading = bookingTap({
    overlay: '数据拉取中...',
    failure: () => (this.hotelDetail ? '日期修改失败，请重试' : undefined),
  });
  private isNext = false;

  protected readonly star = [economy, economy, economy, '三星/舒适', '四星/高档', '五星/豪华'];
  protected hotelDetail?: HotelDetail;
  /** Always that of the rooms on screen. */
  protected stay: StayDays = { inDate: this.params.hotelObj.fromDate, outDate: this.params.hotelObj.toDate };
  /** One for all rooms. */
  protected showAll = false;

  protected get nights(): number {
    return daysBetween(this.stay.inDate, this.stay.outDate);
  }

  protected get phone(): string | undefined {
    return this.hotelDetail?.phoneNumbers?.[0];
  }

  protected get hasFailed(): boolean {
    return !this.hotelDetail && !this.loading.busy;
  }

  ngOnInit(): void {
    void this.dates.changeDateArea();
    void this.getDetail(this.stay);
    fetchAhead(hotelSubmitPage);
  }

  pageWillEnter(): void {
    this.isNext = false;
    this.photos()?.showFirst();
  }

  pageWillLeave(): void {
    if (!this.isNext) this.toBack();
  }

  toBack(): void {
    this.bus.publish(hotelDetailCancel);
  }

  /** The days on the page are those that a booking takes, so after a failure they are the former ones again. */
  async getDetail(stay: StayDays): Promise<void> {
    const former = this.stay;
    const [fromDate, toDate] = [stay.inDate, stay.outDate].map((day) => date(day).startOf('day').toDate());
    const request = { fromDate, hotelId: this.params.hotelObj.hotelId, toDate, companyId: '' } as const;
    this.stay = stay;
    const isLoaded = await this.loading.run(async () => (this.hotelDetail = await this.hotels.getHotelDetail(request)));
    if (!isLoaded && this.hotelDetail) this.stay = former;
  }

  async openDateTimeModal(): Promise<void> {
    const { inDate, outDate } = this.stay;
    const stay = await this.dates.choose(this.stay, this.header().nativeElement);
    if (stay && (daysBetween(inDate, stay.inDate) || daysBetween(outDate, stay.outDate))) await this.getDetail(stay);
  }

  hotelRoomFilter(room: HotelRoom): boolean {
    return !!room.items?.length;
  }

  showPriceModel(rate: HotelRateItem): void {
    const breakdown = { hotelPriceList: getHotelPrice(rate), tripType: 'hotel', priceType: 0 } as const;
    this.overlays.modal(priceModelPage, breakdown, { cover: 'clear' });
  }

  async toDetail(hotelRoom: HotelRoom, bed: HotelRateItem): Promise<void> {
    const { data } = await this.overlays.modal(hotelRoomDetailPage, { hotelRoom, bed }, { cover: 'clear' }).closed;
    if (data) this.reserve(hotelRoom, bed);
  }

  reserve(room: HotelRoom, rate: HotelRateItem): void {
    if (this.isNext) return;
    this.isNext = true;
    const opening = this.stack.push(hotelSubmitPage, formParams(this.params, this.hotelDetail!, room, rate));
    void opening.then((isOpen) => (this.isNext &&= isOpen));
  }

  toInformationPage(index: number): void {
    if (this.hotelDetail) void this.stack.push(hotelInformationPage, { index, hotelDetail: this.hotelDetail });
  }
}
