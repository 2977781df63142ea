// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { DefaultDataService } from '../core/default-data.service';
import { rideOf } from '../core/ride-requests';
import { AMapComponent } from './a-map.component';
import { type CarTrack } from './car-track';

/** A workshop page for functions of the map that the car pages don't use. */
@Component({
  imports: [AMapComponent, IonContent, TitleBarComponent],
  template: `
    <ion-header heading="用车地图" />
    <ion-content>
      <aMap #map [departArrivePlace]="places" />
      <div class="cf-chips">
        <button type="button" (click)="map.addressIcon()">起终点</button>
        <button type="button" (click)="map.setInfoContent()">开始计时</button>
        <button type="button" (click)="map.withCar(addCar)">放置车辆</button>
        <button type="button" (click)="map.driving()">路线</button>
        <button type="button" (click)="map.closeInfoWindow()">停止计时</button>
        <button type="button" (click)="map.withCar(removeCar)">移除车辆</button>
      </div>
    </ion-content>
  `,
  styles: '.cf-chips { position: relative }',
})
export class MapTrialPage {
  /**
   * The order is read once, when the page is created, so the map and the added car work with the
   * same places for as long as the page lives.
   */
  protected readonly places = rideOf(inject(DefaultDataService).getOrder()).departArrivePlace;
  /**
   * An arrow function in a field, because the template hands it to `map.withCar` as a plain value
   * and `this` must still be the page. The car stands at the start of the ride.
   */
  protected readonly addCar = (car: CarTrack) => car.creatMarker(this.places.departPlace);
  /**
   * `removeMarker` also clears the track's `marker`, so the next position counts as a first one
   * and places a new car.
   */
  protected readonly removeCar = (car: CarTrack) => car.removeMarker();
}
