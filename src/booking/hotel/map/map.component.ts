import {
  Component,
  DestroyRef,
  type ElementRef,
  NgZone,
  type OnInit,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { toBaiduCoordinates } from '@app/platform/baidu-coordinates';
import {
  type BaiduMap,
  type BaiduMaps,
  type Coordinates,
  type Marker,
  loadBaiduMaps,
  placeIcon,
} from '@app/platform/baidu-maps';
import { escapeMarkup } from '@shared/escape-markup';
import { latest } from '@shared/latest';
import { withTimeout } from '@shared/timeouts';
import { storedText } from '@shared/stored-key';
import { PageStateComponent } from '@ui/page-state.component';
import { CFHttpService } from '../../core/http/cf-http.service';
import { type MapPoint, WgsChangeBaidu, selectZoom } from './map-points';

// Nothing in the app uses this yet.
/** The hotel that was tapped last. */
const checkedLandHotelId = storedText('checkedLandHotelId', 'company');

/** The map fills its parent element. The user can select one hotel at a time. */
@Component({
  selector: 'app-map',
  imports: [PageStateComponent],
  template: `
    <div #box></div>
    @if (isMissing) {
      <page-state state="failed" (retry)="initPage()" />
    }
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
      background: var(--cf-fill);
    }
    div {
      height: 100%;
    }
    div:empty {
      height: 0;
    }
  `,
})
export class MapComponent implements OnInit {
  /** The points at the start. `initPage` can draw others later. */
  readonly landmarkArr = input<readonly MapPoint[]>([]);
  /** The centre of the map, if `hasLandmark` is true. */
  readonly landmark = input<MapPoint | undefined>({ latitude: 0, longitude: 0, name: '', isLandmark: true });
  readonly hasLandmark = input(false);
  /** The zoom level for a map without points. */
  readonly zoom = input(10);
  /** Emits the id of the hotel that the user selects or deselects. */
  readonly selectedLandmark = output<string>();
  /** Emits true if the user taps an empty place or deselects a hotel. */
  readonly isClickMap = output<boolean>();

  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');
  private readonly http = inject(CFHttpService);
  private readonly zone = inject(NgZone);
  private readonly owner = inject(DestroyRef);
  private readonly newest = latest();
  private readonly markers = new Map<MapPoint, Marker>();

  protected points: readonly MapPoint[] = [];
  /** Whether the script of the map service couldn't be loaded. */
  protected isMissing = false;
  isLoading = false;
  /** Whether the positions couldn't be converted. The markers are then some hundred metres away from the hotels. */
  isInexact = false;

  ngOnInit(): void {
    void this.initPage(this.landmarkArr());
  }

  async initPage(points = this.points): Promise<void> {
    this.points = points;
    this.isMissing = this.isInexact = false;
    this.isLoading = true;
    const prepare = async () => {
      await this.http.getImgBaseUrl();
      let isInexact = false;
      const convert = (positions: readonly Coordinates[]) =>
        toBaiduCoordinates(positions).catch((error) => {
          isInexact = true;
          throw error;
        });
      const [maps, moved] = await Promise.all([loadBaiduMaps(), WgsChangeBaidu(points, convert)]);
      return { maps, moved, isInexact };
    };
    // Angular's zone would check the whole page whenever a finger moves on the map, so the map runs outside this zone.
    const draw = ({ maps, moved, isInexact }: Awaited<ReturnType<typeof prepare>>) => {
      this.isInexact = isInexact;
      this.zone.runOutsideAngular(() => this.initMap(maps, moved));
    };
    try {
      if (!(await this.newest(() => withTimeout(prepare()), draw))) return;
    } catch (error) {
      console.warn(error);
      this.isMissing = !this.markers.size;
    }
    this.isLoading = false;
  }

  private initMap(maps: BaiduMaps, points: MapPoint[]): void {
    if (this.owner.destroyed) return;
    this.markers.clear();
    checkedLandHotelId.remove();
    // The map service can't remove a map, so each map gets a new element.
    const place = document.createElement('div');
    place.style.height = '100%';
    this.box().nativeElement.replaceChildren(place);
    const centre = this.hasLandmark() ? this.landmark() : points[0];
    if (!centre) return;

    const map = new maps.Map(place);
    for (const Control of [maps.NavigationControl, maps.ScaleControl, maps.MapTypeControl, maps.OverviewMapControl]) {
      map.addControl(new Control());
    }
    const zoom = selectZoom(points) ?? this.zoom();
    map.centerAndZoom(new maps.Point(centre.longitude, centre.latitude), this.hasLandmark() ? zoom : zoom - 3);
    map.enableScrollWheelZoom(true);
    for (const point of points) {
      if (!point.isLandmark) this.setListMarker(maps, map, point);
      else if (this.hasLandmark()) setLandmarkMarker(maps, map, point);
    }
    map.addEventListener('click', ({ overlay }) =>
      this.zone.run(() => {
        if (!overlay) this.select(maps, undefined);
        this.isClickMap.emit(!overlay);
      }),
    );
  }

  private setListMarker(maps: BaiduMaps, map: BaiduMap, point: MapPoint): void {
    const position = new maps.Point(point.longitude, point.latitude);
    const marker = new maps.Marker(position, { icon: this.iconOf(maps, point), title: point.name });
    marker.addEventListener('click', () => this.zone.run(() => this.markerEvent(maps, point)));
    this.markers.set(point, marker);
    map.addOverlay(marker);
  }

  private markerEvent(maps: BaiduMaps, tapped: MapPoint): void {
    const id = String(tapped.hotelId);
    this.selectedLandmark.emit(id);
    this.select(maps, tapped.status ? undefined : tapped);
    checkedLandHotelId.set(id);
    if (!tapped.status) this.isClickMap.emit(true);
  }

  private select(maps: BaiduMaps, selected: MapPoint | undefined): void {
    for (const [point, marker] of this.markers) {
      if (!!point.status === (point === selected)) continue;
      point.status = point === selected;
      marker.setIcon(this.iconOf(maps, point));
    }
  }

  private iconOf({ Icon, Size }: BaiduMaps, { status }: MapPoint) {
    const picture = `${this.http.imgSourceUrl}/hotel-mark-${status ? 'orange' : 'blue'}.svg`;
    return new Icon(new URL(picture, document.baseURI).href, new Size(26, 30), { anchor: new Size(13, 30) });
  }
}

function setLandmarkMarker(maps: BaiduMaps, map: BaiduMap, { longitude, latitude, name }: MapPoint): void {
  const position = new maps.Point(longitude, latitude);
  map.addOverlay(new maps.Marker(position, { icon: placeIcon(maps), title: name }));
  if (!name) return;

  // The marker is 25 pixels high, and the label stands above it.
  const label = new maps.Label(escapeMarkup(name), { position, offset: new maps.Size(-5 * name.length, -25 - 37) });
  label.setStyle({
    height: '35px',
    padding: '0 10px',
    border: '1px solid #e7eaef',
    borderRadius: '3px',
    background: '#fff',
    font: '12px/35px 微软雅黑, sans-serif',
  });
  map.addOverlay(label);
}
