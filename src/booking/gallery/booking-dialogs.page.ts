// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { type OverlayRef, Overlays, type PageHooks, PageStack } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { daysFromToday, formatDate } from '@shared/dates';
import { EventBus } from '@shared/event-bus';
import { TitleBarComponent } from '@ui/title-bar.component';
import { budgetPage, premiumReasonPage, priceModelPage } from '../budget/pages';
import { type PriceBreakdown } from '../core/prices';
import { type TrafficFilterPolicy } from '../core/results/filter-policy';
import { ETrafficSort } from '../core/results/traffic-results';
import { TravellBottomComponent, hotelDetailCancel } from '../entry';
import { dateTimePage, selectCityPage, selectListTimePage } from '../entry/pages';
import { travelPeoplePage } from '../travellers/pages';

/**
 * The amounts agree with each other: (1200.5 + 70) × 2 people = 2541 to pay, and 2541 − 120
 * `poundage` = 2421 to return. Change them together.
 */
const priceDetail = { ticketPrice: 1200.5, tax: 70, peopleNum: 2, payPrice: 2541, poundage: 120, return: 2421 };
/**
 * Seven nights, the latest first, at 369 down to 363 yuan. They add up to 7 × 360 + 42 = 2562, the
 * `totalPrice` that is passed with this list below.
 */
const hotelPriceList = [9, 8, 7, 6, 5, 4, 3].map((day) => ({ checkInDate: daysFromToday(day), price: 360 + day }));
const stay = { startDate: daysFromToday(7), endDate: daysFromToday(9), changeInArea: 1, changeOutArea: 1 };
const searchObj = {
  type: 'train',
  departCity: { id: '1808925', name: '杭州' },
  arriveCity: { id: '1796231', name: '上海' },
  date: formatDate(daysFromToday(7), 'YYYY-MM-DD'),
} as const;

/** Opens the shared pickers and dialogs of the booking package, and shows their results. */
@Component({
  imports: [IonButton, IonButtons, IonContent, TitleBarComponent, TravellBottomComponent],
  template: `
    <ion-header heading="预订弹窗">
      <ion-buttons slot="end">
        <ion-button (click)="bus.publish(hotelDetailCancel)">收起日期</ion-button>
      </ion-buttons>
    </ion-header>
    <p class="cf-notice info" role="status" aria-label="结果" style="overflow-wrap: anywhere">{{ result }}</p>
    <ion-content>
      <section class="cf-card">
        @for (title of titles; track title) {
          <button type="button" class="cf-row" (click)="open(title, $event)">{{ title }}</button>
        }
        <button type="button" class="cf-row" (click)="toTravellers()">出差人</button>
      </section>
      <section class="cf-card">
        <label class="cf-field"><span>行程编号</span><input #trip (input)="ids.tripId = trip.value" /></label>
        <label class="cf-field"><span>明细编号</span><input #item (input)="ids.detailId = item.value" /></label>
        <label class="cf-field">
          <span>筛选火车</span><input #trains type="checkbox" (change)="ofTrains = trains.checked" />
        </label>
      </section>
    </ion-content>
    <travell-bottom
      [filterType]="ofTrains ? 'train' : 'plane'"
      [sortSelected]="sort"
      [filterPolicy]="filter"
      [travelPolicy]="{ cabin: [2], trainSeat: [3] }"
      [airCompany]="['东方航空', '中国国际航空', '厦门航空', '长龙航空']"
      [startStation]="['杭州', '杭州东']"
      [destinationStation]="['上海虹桥', '上海南']"
      (sortList)="show((sort = $event))"
      (changeFilterData)="show((filter = $event))"
    />
  `,
})
export class BookingDialogsPage implements PageHooks {
  private readonly overlays = inject(Overlays);
  private readonly stack = inject(PageStack);
  protected readonly bus = inject(EventBus);
  protected readonly hotelDetailCancel = hotelDetailCancel;

  /**
   * The two text fields of the template write into this object. The budget dialogs read it when
   * they are opened, so ids typed before the tap are used.
   */
  protected readonly ids = { tripId: '', detailId: '' };
  protected result = '–';
  protected ofTrains = false;
  /**
   * The template stores each new sort order and filter here before showing it, and passes both
   * back to `travell-bottom`, so the bar keeps the last choice.
   */
  protected sort = ETrafficSort.DEPARTURE;
  protected filter: TrafficFilterPolicy = {};

  /**
   * Maps the title of each button to a function that opens its dialog. These are functions, not
   * open dialogs, so that each tap opens a new one with the current values of the fields. A new
   * entry gets its button without a change to the template.
   */
  private readonly dialogs: Record<string, (tap: Event) => OverlayRef> = {
    机票费用: () => this.price({ priceType: 0, tripType: 'plane', priceDetail }),
    酒店费用: () => this.price({ priceType: 0, tripType: 'hotel', hotelPriceList, totalPrice: 2562 }),
    退票费用: () => this.price({ priceType: 1, tripType: 'plane', priceDetail }),
    行程预算: () => this.overlays.modal(budgetPage, this.ids),
    // Spreads the ids into a new object, so `isOver` and `payMoney` do not end up in the shared
    // `ids`.
    超出预算: () => this.overlays.modal(budgetPage, { ...this.ids, isOver: true, payMoney: 2541 }),
    超标原因: () => this.overlays.modal(premiumReasonPage, undefined),
    城市: () => this.overlays.modal(selectCityPage, undefined),
    入住日期: () => this.overlays.modal(dateTimePage, stay, { cover: 'lower', top: '140px' }),
    // The only entry that needs the tap event, because a popover takes it as an argument and the
    // modals do not.
    订单排序: (tap) => this.overlays.popover(selectListTimePage, { selected: { name: '默认', value: 'desc' } }, tap),
  };
  /**
   * Must stay below `dialogs`, because fields are initialised from top to bottom. The keys keep
   * their order of insertion, which is also the order of the buttons.
   */
  protected readonly titles = Object.keys(this.dialogs);

  /**
   * Publishes the same event as the button in the header, so leaving the page has the effect of a
   * tap on that button.
   */
  pageWillLeave(): void {
    this.bus.publish(hotelDetailCancel);
  }

  /**
   * Waits until the dialog is closed, and then shows the data it was closed with. The title must
   * be a key of `dialogs`.
   */
  protected async open(title: string, tap: Event): Promise<void> {
    this.show((await this.dialogs[title](tap).closed).data);
  }

  /**
   * The travellers page is pushed on the stack rather than opened as an overlay, so there is no
   * result to wait for or show.
   */
  protected toTravellers(): void {
    void this.stack.push(travelPeoplePage, { searchObj });
  }

  /**
   * `JSON.stringify` returns undefined for undefined, so a dialog closed without data shows 无. A
   * result of null is shown as "null".
   */
  protected show(result: unknown): void {
    this.result = JSON.stringify(result) ?? '无';
  }

  private price(breakdown: PriceBreakdown): OverlayRef {
    return this.overlays.modal(priceModelPage, breakdown, { cover: 'clear' });
  }
}
