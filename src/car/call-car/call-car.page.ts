/*
 * Ties the template, the map and the life cycle of the page to RideCall, which holds the order,
 * and to CallCancelling, which cancels it. The offers are requested on init, the map is handed
 * over once the view exists, and RideCall is told when the page is entered or left. The page keeps
 * no ride data itself.
 */
import { type AfterViewInit, Component, type OnDestroy, type OnInit, inject, viewChild } from '@angular/core';
import { Overlays, type PageHooks } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ECarOrderStatus, ECarOrderStatusTitle } from '../core/car.enums';
import { imagesUrl } from '../core/pictures';
import { DistancePipe } from '../core/pipes';
import { TaxiInfoComponent } from '../driver/taxi-info.component';
import { WaitPayComponent } from '../fare/wait-pay.component';
import { AMapComponent, newMapId } from '../map/a-map.component';
import { canceRulePage } from '../pages';
import { CallCancelling } from './call-cancelling';
import { CallTaxiComponent } from './call-taxi.component';
import { RideCall } from './ride-call';

/** Here the user calls a car, and follows it until the fare is confirmed. */
@Component({
  selector: 'call-car',
  imports: [
    AMapComponent,
    CallTaxiComponent,
    DistancePipe,
    IonButton,
    IonButtons,
    IonContent,
    TaxiInfoComponent,
    TimePipe,
    TitleBarComponent,
    WaitPayComponent,
  ],
  providers: [RideCall, CallCancelling],
  templateUrl: './call-car.page.html',
  styleUrl: './call-car.page.scss',
})
export class CallCarPage implements OnInit, AfterViewInit, OnDestroy, PageHooks {
  /**
   * Provided by this component, so each page has its own RideCall, and CallCancelling works on the
   * same instance.
   */
  protected readonly call = inject(RideCall);
  protected readonly cancelling = inject(CallCancelling);
  private readonly overlays = inject(Overlays);
  private readonly map = viewChild.required(AMapComponent);

  protected readonly states = ECarOrderStatus;
  protected readonly titles = ECarOrderStatusTitle;
  protected readonly imagesUrl = imagesUrl;
  protected readonly containerId = newMapId();

  ngOnInit(): void {
    void this.call.initTaxiList();
  }

  ngAfterViewInit(): void {
    // A required view child can't be read before the view exists, so RideCall has no map during
    // ngOnInit and its code must allow for that.
    const map = (this.call.map = this.map());
    map.addressIcon();
    map.closeInfoWindow();
  }

  pageWillEnter(): void {
    this.call.enter();
  }

  pageWillLeave(): void {
    this.call.leave();
  }

  ngOnDestroy(): void {
    // Covers a page that is destroyed without the leaving hook. Both hooks may also run for one
    // page, so leave() has to tolerate a second call.
    this.call.leave();
  }

  protected continueWait(): void {
    this.call.isWating = true;
  }

  protected showCancelRule(): void {
    this.overlays.modal(canceRulePage, undefined, { cover: 'clear' });
  }
}
