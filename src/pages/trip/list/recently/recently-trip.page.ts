/*
 * Connects the trips tab to `RecentTrips`, which loads, sorts and hides the cards. Entering the
 * page reloads the cards and the order components already on screen, and a tap opens the page that
 * fits the kind of card. Hiding has its own mode, in which removed cards are only remembered until
 * the user confirms.
 */
import { Component, inject, viewChildren } from '@angular/core';
import { PageStack, Tap } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { RECOMMENDATION_NAME } from '@models/recommendation/recommendation.enums';
import { EPageType } from '@models/trip/trip.enums';
import { ApproveDateComponent } from '@pages/trip/blocks';
import { ETypePage, approveDetailPage } from '@pages/approval/pages';
import { tripListDetailPage } from '@pages/trip/detail/pages';
import { recommendDetailPage, recommendPage } from '@pages/trip/recommendation/pages';
import { AboutDirective } from '@ui/about.directive';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ArrivalCityComponent } from '../arrival-city.component';
import { TripOrderComponent } from '../trip-order/trip-order.component';
import { NoTripComponent } from './no-trip.component';
import { RecentTrips } from './recent-trips';
import { RecentlyTripType, type TripCard } from './trip-card';

/** The trips tab. Shows unfinished requests and trips that are at most a month old. */
@Component({
  imports: [
    AboutDirective,
    ApproveDateComponent,
    ArrivalCityComponent,
    IonButton,
    IonButtons,
    IonContent,
    NoTripComponent,
    PageStateComponent,
    TitleBarComponent,
    TripOrderComponent,
  ],
  templateUrl: './recently-trip.page.html',
  styleUrl: './recently-trip.page.scss',
})
export class RecentlyTripPage extends PageBase {
  private readonly stack = inject(PageStack);
  /**
   * A signal query, so each call covers the order components rendered at that moment.
   */
  private readonly orders = viewChildren(TripOrderComponent);

  /**
   * Created in a field initializer, because `RecentTrips` injects services and ties its event
   * subscriptions to this page's `DestroyRef`.
   */
  protected readonly trips = new RecentTrips();
  protected readonly hiding = new Tap();
  protected readonly kinds = RecentlyTripType;
  protected readonly recommendationName = RECOMMENDATION_NAME;

  constructor() {
    super();
    // While the user is choosing cards to hide, nothing is reloaded: `initPage` empties the list
    // of removed cards, which would bring them back in the middle of the choice.
    reloadOnReturn(() => this.trips.isShowDel || this.pageWillEnter());
  }

  pageWillEnter(): void {
    // Old cards stay visible during a reload, and `RecentTrips` prefetches no orders for trips
    // already shown. Their components are therefore started here.
    for (const orders of this.orders()) void orders.init();
    void this.trips.initPage();
  }

  pageWillLeave(): void {
    for (const orders of this.orders()) orders.keepHeight();
  }

  protected open({ record: { id }, recentlyTripType }: TripCard): Promise<boolean> {
    // The id belongs to an approval request in the first case and to a trip in the others, so the
    // kind must be checked before the id is used.
    switch (recentlyTripType) {
      case RecentlyTripType.WAIT_APPROVE:
        return this.stack.push(approveDetailPage, { approveId: id, titleId: ETypePage.ApprovePageType });
      case RecentlyTripType.UPLOAD:
        return this.stack.push(tripListDetailPage, { tripId: id, isTripPlanList: EPageType.INVOICE });
      default:
        return this.stack.push(tripListDetailPage, {
          tripId: id,
          isTripPlanList: EPageType.PLAN,
          fromPage: 'NewHomeIndexPage',
        });
    }
  }

  protected recommend(tripId: string): Promise<boolean> {
    return this.stack.push(recommendPage, { tripId });
  }

  protected recommendDetail(tripId: string): Promise<boolean> {
    return this.stack.push(recommendDetailPage, { tripId });
  }

  protected sureDel(): Promise<boolean> {
    // If no card could be hidden, the error leaves the mode and the removed cards as they are, so
    // the user can confirm again. After a partial success, the mode ends before the error is
    // thrown.
    return this.hiding.run(() => this.trips.sureDel());
  }
}
