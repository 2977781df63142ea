import {
  type AfterViewInit,
  Component,
  type ElementRef,
  NgZone,
  type OnDestroy,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { type Driving, type Marker, loadAMap, markerPictures } from '@app/platform/amap';
import { laidOut } from '@shared/laid-out';
import { type Position } from '../core/car-order';
import { type CarCity } from '../core/host-config';
import { LoggerComponent } from '../core/logger.component';
import { type DepartArrivePlace } from '../core/ride-requests';
import { CarTrack } from './car-track';
import { type Located, type OpenMap, lngLat, locate } from './open-map';
import { WaitingClock } from './waiting-clock';

interface Drawing extends OpenMap {
  car: CarTrack;
  ends: Marker[];
  driving?: Driving;
}

/** Random, because several pages with a map can be open. */
export const newMapId = () => `map${Math.random() * 100}`;

/**
 * Fills its parent element. Methods that are called before the map has loaded run afterwards in sequence, or never if
 * loading fails.
 */
@Component({
  selector: 'aMap',
  template: `
    <div #box class="a-map" [id]="containerId()" (pointerdown)="showsAll = false"></div>
    @if (failed()) {
      <p class="cf-soft">地图加载失败</p>
    }
  `,
  styles: `
    :host,
    .a-map {
      position: absolute;
      inset: 0;
      overflow: hidden;
    }
    :host {
      display: grid;
      place-items: center;
      isolation: isolate;
    }
  `,
})
export class AMapComponent extends LoggerComponent implements AfterViewInit, OnDestroy {
  /** Callers set this input, but the map doesn't use it. */
  readonly currentCity = input<CarCity>();
  readonly containerId = input('container');
  readonly departArrivePlace = input<DepartArrivePlace>();
  /** Emits the result of `getLocation`. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- no element fires an event of this name
  readonly location = output<Located>();

  protected readonly logName = '开始用车';
  protected override readonly logsEntering = true;
  protected readonly failed = signal(false);
  /** Whether the map still shows all its markers. False as soon as the page or the user moves the map. */
  protected showsAll = false;

  private readonly zone = inject(NgZone);
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly clock = new WaitingClock();
  private readonly sizes = this.zone.runOutsideAngular(() => new ResizeObserver(() => this.keepAllInView()));
  private drawing = Promise.resolve<Drawing | undefined>(undefined);
  private isGone = false;

  ngAfterViewInit(): void {
    this.initMap();
    this.sizes.observe(this.box().nativeElement);
  }

  ngOnDestroy(): void {
    this.isGone = true;
    this.sizes.disconnect();
    this.closeInfoWindow();
    void this.draw(({ map }) => map.destroy());
  }

  /** Replaces the map with an empty one. */
  initMap(): void {
    const cleared = this.draw(({ map }) => map.destroy());
    this.drawing = this.zone.runOutsideAngular(() => cleared.then(() => this.open()));
  }

  setCenter(): void {
    const places = this.departArrivePlace();
    if (places) this.setMapCenter(places.departPlace);
  }

  setMapCenter(position: Position): void {
    this.showsAll = false;
    void this.draw(({ map }) => map.setCenter(lngLat(position)));
  }

  /** Shows the car and the destination. */
  setView(): void {
    this.showsAll = false;
    void this.draw(({ map, car, ends }) => map.setFitView([car.marker, ends.at(-1)].filter((marker) => !!marker)));
  }

  /** Marks the start and the destination of the ride. */
  addressIcon(): void {
    const places = this.departArrivePlace();
    if (!places) return;
    this.showsAll = true;
    void this.draw(({ maps, map, ends }) => {
      for (const marker of ends.splice(0)) map.remove(marker);
      ends.push(
        new maps.Marker({ map, position: lngLat(places.departPlace), icon: markerPictures.start, title: '起点' }),
        new maps.Marker({ map, position: lngLat(places.arrivePlace), icon: markerPictures.end, title: '终点' }),
      );
      map.setFitView();
    });
  }

  /** Draws the route of the ride. */
  driving(): void {
    const places = this.departArrivePlace();
    if (!places) return;
    void this.draw((drawing) =>
      drawing.maps.plugin('AMap.Driving', () => {
        drawing.driving ??= new drawing.maps.Driving({ map: drawing.map });
        drawing.driving.search(lngLat(places.departPlace), lngLat(places.arrivePlace));
      }),
    );
  }

  withCar(work: (car: CarTrack) => void): void {
    this.showsAll = false;
    void this.draw(({ car }) => work(car));
  }

  /** Shows the waiting time beside the place of departure. */
  setInfoContent(): void {
    const places = this.departArrivePlace();
    if (places) void this.draw((drawing) => this.clock.start(drawing, places.departPlace));
  }

  closeInfoWindow(): void {
    void this.draw(({ map }) => {
      this.clock.stop();
      map.clearInfoWindow();
    });
  }

  /** Shows the user's position on the map, and emits this position or an error. */
  async getLocation(): Promise<void> {
    const located = await this.draw((drawing) => {
      const buttonOffset = new drawing.maps.Pixel(10, 20);
      return locate(drawing, { buttonPosition: 'RB', buttonOffset, zoomToAccuracy: true });
    });
    if (!this.isGone) this.zone.run(() => this.location.emit(located ?? { status: 'error' }));
  }

  /** Finds the user's position without changing the map. */
  locateQuietly(): Promise<Located | undefined> {
    const off = {
      showButton: false,
      zoomToAccuracy: false,
      showMarker: false,
      showCircle: false,
      panToLocation: false,
    };
    return this.draw((drawing) => locate(drawing, off));
  }

  /** When the panel below the map changes the map's height, everything on the map has to fit again. */
  private keepAllInView(): void {
    if (this.showsAll && this.box().nativeElement.clientHeight) void this.draw(({ map }) => map.setFitView());
  }

  private async open(): Promise<Drawing | undefined> {
    try {
      const box = this.box().nativeElement;
      const [maps] = await Promise.all([loadAMap(), laidOut(box)]);
      const map = new maps.Map(box, { resizeEnable: true, zoom: 12 });
      this.failed.set(false);
      return { maps, map, car: new CarTrack({ maps, map }), ends: [] };
    } catch (error) {
      console.error(error);
      this.failed.set(true);
      return undefined;
    }
  }

  /** Runs outside Angular's zone. Otherwise each frame of a moving car would refresh the whole page. */
  private draw<T>(work: (drawing: Drawing) => T | Promise<T>): Promise<T | undefined> {
    return this.zone.runOutsideAngular(() => this.drawing.then((drawing) => drawing && work(drawing)));
  }
}
