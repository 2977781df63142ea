import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { now } from '@shared/dates';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type BookingKind } from '../../core/booking.enums';
import { CFHttpService } from '../../core/http/cf-http.service';
import { MsgboxService } from '../../core/msgbox.service';
import { planeOrderListPage } from '../../flight/pages';
import { hotelOrderListPage } from '../../hotel/pages';
import { trainOrderListPage } from '../../train/pages';
import { travelPeoplePage } from '../../travellers/pages';
import { reserveTypePage } from '../pages';
import { PlaneTypeComponent } from './plane-type.component';
import { SearchForm } from './search-form';

const reserveTypes = [
  { icon: 'icon-plane', name: '机票', type: 'plane', orders: planeOrderListPage },
  { icon: 'icon-train', name: '火车票', type: 'train', orders: trainOrderListPage },
  { icon: 'icon-hotle', name: '酒店', type: 'hotel', orders: hotelOrderListPage },
] as const;

/** Where a booking without a trip begins: what to book, where to, and when. */
@Component({
  selector: 'reserve-type',
  imports: [IonContent, IonFooter, PlaneTypeComponent, TitleBarComponent],
  templateUrl: './reserve-type.page.html',
  styleUrl: './reserve-type.page.scss',
})
export class ReserveTypePage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly http = inject(CFHttpService);
  private readonly msgbox = inject(MsgboxService);
  private readonly minDate = now();
  private readonly goingOn = new Tap();

  protected readonly reserveTypes = reserveTypes;
  protected form = new SearchForm(pageParams(reserveTypePage)?.type || 'plane', this.minDate);

  protected get current() {
    return reserveTypes.find(({ type }) => type === this.form.search.type);
  }

  /** Nothing can be booked while the host does not answer. */
  async pageCanEnter(): Promise<boolean> {
    await this.http.getImgBaseUrl();
    return true;
  }

  /** Begins anew, also for the kind that is chosen. */
  protected changeType(type: BookingKind): void {
    this.form = new SearchForm(type, this.minDate);
  }

  protected nextStep(): void {
    const { flag, msg } = this.form.checkSearch();
    if (flag) void this.goingOn.run(() => this.stack.push(travelPeoplePage, { searchObj: this.form.search }));
    else this.msgbox.log(msg);
  }

  protected checkOrderList({ orders }: (typeof reserveTypes)[number]): void {
    void this.goingOn.run(() => this.stack.push(orders));
  }
}
