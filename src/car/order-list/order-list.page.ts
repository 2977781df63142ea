/*
 * Lists the user's orders in pages of ten, with a filter and a tag for each order's state. `list`
 * calls `getOrderList` for its pages, and that method reads the filter chosen at that moment. A
 * new filter or a pull to refresh restarts the list, and a tap on an order opens its page.
 */
import { Component, inject, viewChild } from '@angular/core';
import { type PageHooks, PageStack, fetchAhead } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { formatDate } from '@shared/dates';
import { type Spinner, spinFor } from '@shared/load-state';
import { type ListPage, PagedList, numberedPages } from '@shared/paged-list';
import { AboutDirective } from '@ui/about.directive';
import { type NamedValue } from '@ui/choice/named-value';
import { DropDownComponent } from '@ui/drop-down.component';
import { ListEndComponent } from '@ui/list-end.component';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type CarOrder } from '../core/car-order';
import {
  EAgentText,
  EBusinessCarTypeText,
  ECarOrderStatus,
  ECarOrderStatusText,
  isWithDriver,
} from '../core/car.enums';
import { CarService } from '../core/car.service';
import { orderDetailPage } from '../pages';
import { OrderItemComponent } from './order-item.component';
import { SortSelectComponent } from './sort-select.component';

const { CONFIRM, WAIT_TAKE, WAIT_PAY, FINISH, PAY_FAILD } = ECarOrderStatus;
/**
 * Looks for states that need a tag of their own. `tagOf` gives the others 'off', or no look while
 * a driver is on the job.
 */
const tagLooks: Partial<Record<number, string>> = {
  [CONFIRM]: 'mark',
  [WAIT_TAKE]: 'mark',
  [WAIT_PAY]: 'mark',
  [FINISH]: 'done',
  [PAY_FAILD]: 'warn',
};

@Component({
  imports: [
    AboutDirective,
    DropDownComponent,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    ListEndComponent,
    OrderItemComponent,
    PageStateComponent,
    SortSelectComponent,
    TitleBarComponent,
  ],
  templateUrl: './order-list.page.html',
})
export class OrderListPage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly cars = inject(CarService);
  private readonly content = viewChild.required(IonContent);

  protected readonly formatDate = formatDate;
  protected readonly statusTexts = ECarOrderStatusText;
  /**
   * The values go to the server as `filter`, where 0 stands for all orders.
   */
  protected readonly statusList = [
    { name: '全部', value: 0 },
    { name: '我预订的用车', value: 1 },
    { name: '我出行的用车', value: 2 },
  ];
  /**
   * The same object as in the list, so the first filter is marked as chosen from the start.
   */
  protected statusSelected = this.statusList[0];
  /** Whether the list of filters is open. */
  protected statusStyle = false;
  /**
   * A function, so the filter is read when the list asks for pages and not when the page is
   * created.
   */
  protected readonly list = new PagedList(() => this.getOrderList(this.statusSelected.value));

  constructor() {
    // Prepares the page that a tap on an order opens.
    fetchAhead(orderDetailPage);
    reloadOnReturn(() => this.list.update());
  }

  pageWillEnter(): void {
    void this.list.refresh();
  }

  /**
   * Joins the name of the first agent and the car type. A part without a known text is left out,
   * so the result can be empty.
   */
  protected nameOf({ agents, carType }: CarOrder): string {
    return `${EAgentText[agents?.[0] ?? ''] ?? ''}${EBusinessCarTypeText[carType] ?? ''}`;
  }

  /**
   * The driver check comes first, so it wins over `tagLooks`. For example, a cancelled order is in
   * neither and gets 'off'.
   */
  protected tagOf({ orderStatus }: CarOrder): string {
    return isWithDriver(orderStatus) ? '' : (tagLooks[orderStatus] ?? 'off');
  }

  /**
   * The filter must be set before the restart, because the restart reads it. The list also scrolls
   * up, since the old position means nothing in the new result.
   */
  protected async getStatus(entry: NamedValue<number>): Promise<void> {
    this.statusSelected = entry;
    this.statusStyle = false;
    await Promise.all([this.list.restart(), this.content().scrollToTop()]);
  }

  /**
   * The spinner follows the restart, so it stays until the list has its answer.
   */
  protected doRefresh(spinner: Spinner): void {
    void spinFor(this.list.restart(), spinner);
  }

  protected orderDetail({ id }: CarOrder): void {
    void this.stack.push(orderDetailPage, { orderId: id });
  }

  private getOrderList(filter: number): Promise<ListPage<CarOrder>> {
    // Belongs to one run of the list, so a new filter doesn't use the total of the old one. `load`
    // updates it with each page.
    let totalNum = 0;
    const load = async (index: number) => {
      const { amount, carOrderVmlist } = await this.cars.getCarOrderList({ index, size: 10, desc: true, filter });
      totalNum = amount;
      return carOrderVmlist ?? [];
    };
    // With a total of 23, the list goes on at a count of 20 and ends at 23. An empty page also
    // ends it, or a total that is too high would cause endless requests.
    return numberedPages(load, (orders, count) => orders.length > 0 && count < totalNum);
  }
}
