/*
 * Frames a list of orders with a title, a filter by state, a choice of the sort order and
 * pull-to-refresh. The choices are written into the object behind `orders`, which the frame shares
 * with the page that passes it in. After a new choice, the list starts again from the top.
 */
import { Component, inject, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { Overlays } from '@app/navigation';
import { type Spinner, spinFor } from '@shared/load-state';
import { type NamedValue } from '@ui/choice/named-value';
import { DropDownComponent } from '@ui/drop-down.component';
import { ListEndComponent } from '@ui/list-end.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { SortSelectComponent } from '../../core/twins/sort-select.component';
import { selectListTimePage } from '../../entry/pages';
import { type OrderChoice } from './order-list';

/** The page of an order list. The cards are projected content. */
@Component({
  selector: 'order-list-frame',
  imports: [
    DropDownComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    ListEndComponent,
    PageStateComponent,
    SortSelectComponent,
    TitleBarComponent,
  ],
  templateUrl: './order-list-frame.component.html',
  // Ionic needs this class to lay out the component as a page, and to animate it.
  host: { class: 'ion-page' },
})
export class OrderListFrameComponent {
  /**
   * The frame changes `statusSelected` and `orderSelected` on this object, so the page must pass
   * the object that it works with itself.
   */
  readonly orders = input.required<OrderChoice>();
  /** The product in the text of an empty list, such as 机票. */
  readonly product = input('');

  /** Whether the list of filters is open. */
  protected statusStyle = false;

  /**
   * Can be read only once the view exists, so don't use it in the constructor.
   */
  private readonly content = viewChild.required(IonContent);
  private readonly overlays = inject(Overlays);

  /**
   * Compares by `value`, not by object, so the selected filter needn't be an element of
   * `statusList`. Without a match, the title is undefined.
   */
  protected get title(): string | undefined {
    const { statusList, statusSelected } = this.orders();
    return statusList.find(({ value }) => value === statusSelected.value)?.name;
  }

  statusClick(): void {
    this.statusStyle = !this.statusStyle;
  }

  bgClick(): void {
    this.statusStyle = false;
  }

  /**
   * The filter has to be stored before `showAnew()` restarts the list.
   */
  getStatus(filter: NamedValue<string>): void {
    this.statusStyle = false;
    this.orders().statusSelected = filter;
    this.showAnew();
  }

  /**
   * `orders` is read once before the wait, so the choice goes to the list for which the popover
   * was opened. If the popover closes without a value, the order and the list stay as they are.
   */
  async selectTime(tap: Event): Promise<void> {
    this.statusStyle = false;
    const orders = this.orders();
    const { data } = await this.overlays.popover(selectListTimePage, { selected: orders.orderSelected }, tap).closed;
    if (!data?.value) return;
    orders.orderSelected = data;
    this.showAnew();
  }

  /**
   * Without a list there is nothing to wait for, so the spinner gets a promise that is already
   * resolved.
   */
  doRefresh(refresher: Spinner): void {
    void spinFor(this.orders().list?.restart() ?? Promise.resolve(), refresher);
  }

  /**
   * Scrolls up as well, because the old position means nothing in a list with other contents.
   */
  private showAnew(): void {
    void this.orders().list?.restart();
    void this.content().scrollToTop();
  }
}
