// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { PageStack, pageParams } from '@app/navigation';
import { BookingOrdersService } from '@app/packages/booking-orders.service';
import { PageBase } from '@app/services/page-base';
import { PagedList } from '@shared/paged-list';
import { type SortRecord } from '@ui/choice/sort-popover';
import { DropDownComponent } from '@ui/drop-down.component';
import { ListEndComponent } from '@ui/list-end.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CallCustomServiceComponent } from '@widgets/call-service/call-custom-service.component';
import { SortSelectComponent } from '@widgets/choice/sort-select.component';
import { selectListTimePage } from '@widgets/pages';
import { myOrderListPage } from '../pages';
import { type HostOrder, MyOrdersService, type StatusTab, kindOf, statusList } from './my-orders.service';
import { OrderListDetailComponent } from './order-list-item.component';

/**
 * The `value` is a key of the service's `sortNames`, not the server's own word: `updatedAtDesc` is
 * sent as `updatetime`.
 */
const usualOrder: SortRecord = { name: '默认', value: 'updatedAtDesc' };

/**
 * Lists the user's orders by state tab and sort order. Each change of either goes through
 * `changeTo`, which stores the choice and restarts the paged list.
 */
@Component({
  selector: 'page-my-order-list',
  imports: [
    DropDownComponent,
    CallCustomServiceComponent,
    IonButton,
    IonButtons,
    IonContent,
    ListEndComponent,
    OrderListDetailComponent,
    PageStateComponent,
    SortSelectComponent,
    TitleBarComponent,
  ],
  templateUrl: './my-order-list.page.html',
})
export class MyOrderListPage extends PageBase {
  /**
   * The page can be opened without params. `type` is then undefined and is passed on like that.
   */
  private readonly type = pageParams(myOrderListPage)?.type;
  private readonly service = inject(MyOrdersService);
  private readonly booking = inject(BookingOrdersService);
  private readonly stack = inject(PageStack);

  protected readonly statusList = statusList;
  protected statusSelected = statusList[0];
  /** Whether the filter's list of states is open. */
  protected statusStyle = false;
  private orderSelected = usualOrder;

  /**
   * The callback reads the tab and the sort order when it is called, not when the list is created.
   * So `changeTo` only has to set the fields and restart.
   */
  protected readonly orders = new PagedList(() =>
    this.service.getOrders(this.statusSelected, this.orderSelected.value, this.type),
  );

  /**
   * Goes back to the first tab and the usual sort order, so an earlier choice doesn't survive a
   * new entry. This also starts the loading.
   */
  pageWillEnter(): void {
    this.changeTo(statusList[0], usualOrder);
  }

  getStatus(tab: StatusTab): void {
    this.changeTo(tab, this.orderSelected);
  }

  /**
   * Closes the list of states before the popover opens. If the popover closes without a value, the
   * sort order stays and nothing is loaded again.
   */
  async selectTime(tap: Event): Promise<void> {
    this.statusStyle = false;
    const { data } = await this.overlays.popover(selectListTimePage, { selected: this.orderSelected }, tap).closed;
    if (data?.value) this.changeTo(this.statusSelected, data);
  }

  /**
   * `kindOf` gives undefined for an `orderType` that `bookingKinds` lacks, and this is passed on
   * as it is.
   */
  open(order: HostOrder): void {
    void this.booking.openOrder(kindOf(order), order.orderNo, this.stack);
  }

  /**
   * The fields must be set before `restart`, because the list's callback reads them. In the other
   * order, a load could still use the previous tab or sort order.
   */
  private changeTo(tab: StatusTab, order: SortRecord): void {
    this.statusStyle = false;
    this.statusSelected = tab;
    this.orderSelected = order;
    void this.orders.restart();
  }
}
