/*
 * Shows one train booking with its tickets, and leads on to the price, the refund and change
 * terms, a single ticket or a new booking. The booking number comes from the page parameters, and
 * `reserveTrainDetail` loads the record with it. `pageWillEnter` refreshes that record whenever
 * the page is about to show. The methods for the dialogs take the booking as an argument, so they
 * need no check for a record that hasn't loaded.
 */
import { Component, inject } from '@angular/core';
import { Overlays, type PageHooks, PageStack, pageParams } from '@app/navigation';
import { IonFooter } from '@ionic/angular/ion-footer';
import { LoadedRecord } from '@shared/loaded-record';
import { priceModelPage } from '../../budget/pages';
import { ContactsInfoComponent } from '../../core/contacts/contacts-info.component';
import { OrderInfoComponent } from '../../core/order-info/order-info.component';
import { PassengerInfoComponent } from '../../core/passengers/passenger-info.component';
import { reserveTypePage } from '../../entry/pages';
import { OrderFrameComponent, OrderHeadingComponent, OrderStatusComponent } from '../../orders';
import { contentDeclarePage } from '../../orders/pages';
import { reserveTrainDetailPage, reserveTrainOrderDetailPage } from '../pages';
import { trainInfoOf } from '../train';
import { TrainInfoComponent } from '../train-info.component';
import { TrainReserveService } from '../train-reserve.service';
import { type ReserveTrainDetail } from './train-order';
import * as rules from './train-order-rules';

/** A train booking for several people. */
@Component({
  selector: 'reserve-train-detail',
  imports: [
    ContactsInfoComponent,
    IonFooter,
    OrderFrameComponent,
    OrderHeadingComponent,
    OrderInfoComponent,
    OrderStatusComponent,
    PassengerInfoComponent,
    TrainInfoComponent,
  ],
  templateUrl: './reserve-train-detail.page.html',
})
export class ReserveTrainDetailPage implements PageHooks {
  private readonly reserveNo = pageParams(reserveTrainDetailPage).orderNo;
  private readonly trains = inject(TrainReserveService);
  private readonly overlays = inject(Overlays);
  private readonly stack = inject(PageStack);

  /**
   * A template reaches only the members of its component, so the imported module and function need
   * a field here.
   */
  protected readonly rules = rules;
  protected readonly trainInfoOf = trainInfoOf;
  /**
   * The callback uses `reserveNo` and `trains`, which are initialised above, so it can run at any
   * time, even during construction.
   */
  protected readonly reserveTrainDetail = new LoadedRecord(() =>
    this.trains.getReserveTrainDetail({ reserveNo: this.reserveNo }),
  );

  /**
   * Until the record has a value, the general title shows; after that it is the route, such as
   * 杭州东—北京南.
   */
  protected get heading(): string {
    const booking = this.reserveTrainDetail.value;
    return booking ? `${booking.departureStation}—${booking.arrivalStation}` : '火车票订单详情';
  }

  /** The user may have returned a ticket on another page. */
  pageWillEnter(): void {
    void this.reserveTrainDetail.refresh();
  }

  protected priceModel(booking: ReserveTrainDetail): void {
    this.overlays.modal(priceModelPage, rules.breakdownOfBooking(booking), { cover: 'clear' });
  }

  protected declarModel({ refundChangeInfo }: ReserveTrainDetail): void {
    this.overlays.modal(contentDeclarePage, { num: 5, refundChangeInfo });
  }

  /**
   * Passes no `history`, so the ticket's page also looks up the user's standing and can offer a
   * refund or a new booking.
   */
  protected goDetail(orderNo: string): void {
    void this.stack.push(reserveTrainOrderDetailPage, { orderNo });
  }

  /**
   * Sets a new root instead of pushing a page, so the new booking doesn't start on top of this
   * one.
   */
  protected reserveConform(): void {
    void this.stack.setRoot(reserveTypePage, { type: 'train' });
  }
}
