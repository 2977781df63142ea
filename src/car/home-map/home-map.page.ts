/*
 * Hosts the map and the ride form, and reminds the user of a ride that already exists.
 * `Whereabouts` holds the position, city and places, and moves the map through the callback given
 * to it in `ngOnInit`. On each entry the page renews the map, asks for the position and looks for
 * an open order, and once it has entered it clears the destination.
 */
import { Component, type OnDestroy, type OnInit, inject, viewChild } from '@angular/core';
import { Overlays, type PageHooks, PageStack, fetchAhead } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type CarOrder, noPlace } from '../core/car-order';
import { ECarOrderStatus, EOrderType } from '../core/car.enums';
import { CarService } from '../core/car.service';
import { LocationService } from '../core/location.service';
import { carTap } from '../core/msgbox.service';
import { AMapComponent, newMapId } from '../map/a-map.component';
import {
  callCarPage,
  orderDetailPage,
  orderListPage,
  runningOrderPage,
  searchModelPage,
  selectCityPage,
} from '../pages';
import { DepartArrivePplaceComponent } from './depart-arrive-address.component';
import { Whereabouts } from './whereabouts';

/** The first page for calling a car. */
@Component({
  selector: 'home-map',
  imports: [AMapComponent, DepartArrivePplaceComponent, IonContent, TitleBarComponent],
  providers: [Whereabouts],
  templateUrl: './home-map.page.html',
  styles: `
    @use '../core/looks';
    @include looks.map-page;
  `,
})
export class HomeMapPage implements OnInit, OnDestroy, PageHooks {
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly cars = inject(CarService);
  private readonly cities = inject(LocationService);
  private readonly map = viewChild(AMapComponent);

  protected readonly here = inject(Whereabouts);
  protected readonly callCarType = EOrderType.NOW;
  protected readonly mapID = newMapId();
  private readonly choosing = carTap();
  /** Looks for a running order. If the user opens another page first, the reminder isn't shown. */
  private readonly hinting = carTap();

  constructor() {
    fetchAhead(searchModelPage, callCarPage, orderListPage);
  }

  ngOnInit(): void {
    // Looks up the map at each call, because the view doesn't exist yet when this runs.
    this.here.start((position) => this.map()?.setMapCenter(position));
  }

  ngOnDestroy(): void {
    // Removes the city listener that `start` registered, so later city changes no longer reach
    // this page's state.
    this.here.stop();
  }

  pageWillEnter(): void {
    // The order matters: `initMap` replaces the pending map, and `getLocation` then waits for the
    // new one. The other way round, the position would be drawn on a map that is about to be
    // destroyed.
    this.map()?.initMap();
    void this.map()?.getLocation();
    // Not awaited, so entering the page doesn't wait for the requests or the dialog.
    void this.hinting.open(async () => {
      const order = await this.openOrder();
      if (order) await this.runningOrderHint(order);
    });
  }

  pageDidEnter(): void {
    // Only the destination is cleared. Coming back from the offers, the user keeps the start, and
    // the form stays incomplete until a new destination is chosen.
    this.here.departArrivePlace.arrivePlace = noPlace();
  }

  protected async choseCity(): Promise<void> {
    await this.choosing.open(async () => {
      const { data: city } = await this.overlays.modal(selectCityPage, undefined).closed;
      // Setting the city also notifies `Whereabouts`, which updates the start and the map. If the
      // dialog closes without a city, the map locates the user again.
      if (city) this.cities.setCurrentCity(city);
      else await this.map()?.getLocation();
    });
  }

  /** The running order, or else a booked one. Failed requests are ignored. */
  private async openOrder(): Promise<CarOrder | undefined> {
    const running = await this.cars.getUnfinishedOrder().catch(() => null);
    // Booked orders are requested only if the first request failed or found no running order.
    const found = running?.hasRunningOrder ? running : await this.cars.getBookOrder().catch(() => null);
    return found?.hasRunningOrder ? found.carOrderVm : undefined;
  }

  private async runningOrderHint(order: CarOrder): Promise<void> {
    // The dialog closes with true only through its enter button; its other ways to close give no
    // data.
    const { data: enters } = await this.overlays.modal(runningOrderPage, { order }, { cover: 'clear' }).closed;
    if (!enters) return;
    // An unpaid order must first be paid on its own page.
    if (order.orderStatus === ECarOrderStatus.CONFIRM) await this.stack.push(orderDetailPage, { orderId: order.id });
    else await this.stack.push(callCarPage, { order });
  }
}
