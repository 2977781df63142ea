import { Component, DestroyRef, ElementRef, type OnInit, inject, viewChild } from '@angular/core';
import { Overlays, type PageHooks, PageStack, fetchAhead, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { dayIn, daysBetween } from '@shared/dates';
import { EventBus } from '@shared/event-bus';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { priceModelPage } from '../../budget/pages';
import { bookingTap } from '../../core/booking-tap';
import { offerRefused } from '../../core/offer-topics';
import { CallbackPipe } from '../../core/pipes/lists.pipes';
import { WeekdayPipe } from '../../core/pipes/times.pipes';
import { hotelDetailCancel } from '../../entry';
import { type HotelDetail, type HotelRateItem, type HotelRoom } from '../client/hotel';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { formParams, hotelRenewed } from '../form/form-params';
import { HotelScoreComponent } from '../hotel-score.component';
import { hotelDetailPage, hotelInformationPage, hotelRoomDetailPage, hotelSubmitPage } from '../pages';
import { getHotelPrice } from '../rates';
import { StayDates } from '../stay-dates';
import { type StayDays } from './detail-params';
import { HotelPhotosComponent } from './hotel-photos.component';
import { RoomCardComponent } from './room-card.component';

const economy = '二星及以下/经济';

/** The user can move the stay by a few days on this page. */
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
  private readonly dates = new StayDates(this.params.defaultTime, this.params.searchObj.arriveCity);
  private readonly moving = bookingTap({ overlay: '数据拉取中...', failure: '日期修改失败，请重试' });
  /** The stay for which rooms were last requested. */
  private wanted: StayDays = { inDate: this.params.hotelObj.fromDate, outDate: this.params.hotelObj.toDate };

  protected readonly star = [economy, economy, economy, '三星/舒适', '四星/高档', '五星/豪华'];
  protected readonly offer = new LoadedRecord(() => this.getDetail(this.wanted));
  /** Whether open room cards show all their rates. */
  protected showAll = false;

  /** The days for which the rooms on the screen were loaded. A booking uses these days. */
  protected get stay(): StayDays {
    return this.offer.value?.stay ?? this.wanted;
  }

  protected get nights(): number {
    return daysBetween(this.stay.inDate, this.stay.outDate);
  }

  private get timezone(): string | undefined {
    return this.params.searchObj.arriveCity.timezone;
  }

  constructor() {
    this.bus.subscribe(offerRefused, () => this.renew(), inject(DestroyRef));
  }

  ngOnInit(): void {
    this.dates.changeDateArea();
    void this.offer.reload();
    fetchAhead(hotelSubmitPage);
  }

  pageWillEnter(): void {
    this.photos()?.showFirst();
  }

  /** The list and the map use the same `searchObj`. They search again if the days in it have changed. */
  pageWillLeave(): void {
    Object.assign(this.params.searchObj, this.stay);
  }

  /** Called by a tap on the header. Closes `DateTimePage` if it is open. */
  toBack(): void {
    this.bus.publish(hotelDetailCancel);
  }

  async openDateTimeModal(): Promise<void> {
    const { inDate, outDate } = this.stay;
    const stay = await this.dates.choose(this.stay, this.header().nativeElement);
    if (!stay || !(daysBetween(inDate, stay.inDate) || daysBetween(outDate, stay.outDate))) return;
    await this.moving.run(async () => {
      this.wanted = stay;
      await this.offer.reload();
      if (this.offer.error) throw this.offer.error;
    });
  }

  hotelRoomFilter(room: HotelRoom): boolean {
    return !!room.items?.length;
  }

  showPriceModel(rate: HotelRateItem): void {
    const breakdown = { hotelPriceList: getHotelPrice(rate, this.timezone), tripType: 'hotel', priceType: 0 } as const;
    this.overlays.modal(priceModelPage, breakdown, { cover: 'clear' });
  }

  async toDetail(hotel: HotelDetail, hotelRoom: HotelRoom, bed: HotelRateItem): Promise<void> {
    const { timezone } = this;
    const { data } = await this.overlays.modal(hotelRoomDetailPage, { hotelRoom, bed, timezone }, { cover: 'clear' })
      .closed;
    if (data) this.reserve(hotel, hotelRoom, bed);
  }

  reserve(hotel: HotelDetail, room: HotelRoom, rate: HotelRateItem): void {
    void this.stack.push(hotelSubmitPage, formParams(this.params, hotel, room, rate));
  }

  // Nothing in the app uses this yet.
  toInformationPage(index: number): void {
    const hotelDetail = this.offer.value?.hotel;
    if (hotelDetail) void this.stack.push(hotelInformationPage, { index, hotelDetail });
  }

  private async renew(): Promise<void> {
    // After a failed change of the days, `wanted` has other days than the rooms on the screen.
    this.wanted = this.stay;
    await this.offer.reload();
    if (this.offer.value && !this.offer.error) this.bus.publish(hotelRenewed, this.offer.value.hotel);
  }

  private async getDetail(stay: StayDays) {
    const [fromDate, toDate] = [stay.inDate, stay.outDate].map((day) => dayIn(this.timezone, day).toDate());
    const { hotelId } = this.params.hotelObj;
    const hotel = await this.hotels.getHotelDetail({ fromDate, hotelId, toDate, companyId: '' });
    return hotel && { stay, hotel };
  }
}
