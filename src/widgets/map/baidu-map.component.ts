import {
  Component,
  DestroyRef,
  type ElementRef,
  NgZone,
  type OnChanges,
  type OutputEmitterRef,
  type SimpleChanges,
  booleanAttribute,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import {
  type BaiduMap,
  type BaiduMaps,
  type Coordinates,
  type MapPlace,
  loadBaiduMaps,
} from '@app/platform/baidu-maps';
import { PhoneShell } from '@app/platform/phone-shell';
import { latest } from '@shared/latest';
import { laidOut } from '@shared/laid-out';
import { inTime, keptOnceKnown } from '@shared/patience';
import { placesAround, searchPlaces } from './find-places';
import { drawHotelMarks } from './hotel-marks';
import { type MapRecord, positionOf } from './marks';
import { drawPlaceMarks } from './place-marks';

/** What the page has chosen: one of the places that the map found, or a position. */
export type ChosenPlace = Partial<MapPlace> & Pick<MapRecord, 'latitude' | 'longitude'>;

/**
 * A map that fills its element. What it shows follows from what the page binds: the cities where staff are
 * (`isStaffMap`), a list of hotels (`isHotelList`), or a single place, which the user can drag (`allowDrage`), search
 * for (`inputOption`) and tap (`goTrip`). It is drawn anew when the page binds other records.
 */
@Component({
  selector: 'baidu-map',
  template: '<div #box id="container" (pointerdown)="isUsed = true" (wheel)="isUsed = true"></div>',
  styleUrl: './baidu-map.component.scss',
})
export class BaiduMapComponent implements OnChanges {
  /** The map writes into the records whether they are chosen, and where the chosen place lies. */
  readonly mapOptions = input<MapRecord | MapRecord[]>();
  readonly mapOptionsCity = input<MapRecord[]>();
  /** The cities can be chosen, one at a time. */
  readonly isStaffMap = input(false, { transform: booleanAttribute });
  // Nothing in the app uses this yet.
  readonly isHotelList = input<unknown>();
  readonly inputOption = input<string>();
  readonly selectedPlace = input<ChosenPlace>();
  readonly showMarker = input<boolean>();
  readonly allowDrage = input<boolean>();
  readonly zoom = input<number>();
  readonly goTrip = input<boolean>();

  /** The places that a search, a tap or a drag found; nothing when they could not be had. */
  readonly searchOptions = output<MapPlace[] | undefined>();
  // Nothing in the app uses this yet.
  /** The hotel that was tapped. */
  readonly hotelData = output<MapRecord>();
  // Nothing in the app uses this yet.
  /** Whether a tap hit no mark. */
  readonly mapClick = output<boolean>();
  /** The chosen city, or null when none is chosen any more. */
  readonly staffMapData = output<MapRecord | null>();

  private readonly zone = inject(NgZone);
  private readonly owner = inject(DestroyRef);
  private readonly phone = inject(PhoneShell);
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');

  private maps?: BaiduMaps;
  private map?: BaiduMap;
  /** Where searches start. */
  private initialPoint?: Coordinates;
  /** What the present marks do when the map is tapped. */
  private marksTapped?: (hitMark: boolean) => void;
  private hasMarks = false;
  /** The user has begun to move the map. */
  protected isUsed = false;
  private readonly newest = latest();
  /** What the places were last asked for by. */
  private find?: () => Promise<MapPlace[]>;

  ngOnChanges({ inputOption, selectedPlace, ...shown }: SimpleChanges): void {
    // Where the script can't be had, the next change or search asks for it again.
    if (!this.maps) this.createTag().catch(() => {});
    else if (Object.keys(shown).length) this.initMap();
    if (inputOption && !inputOption.firstChange) this.search();
    if (selectedPlace) this.showSelected();
  }

  /** Sees to it that the map service's script is there, and draws as soon as it is and the page has room for it. */
  readonly createTag = keptOnceKnown(async () => {
    const maps = await loadBaiduMaps();
    await laidOut(this.box().nativeElement);
    this.maps = maps;
    this.initMap();
  });

  /** Draws everything anew. Cities that come late don't move a map that the user has begun to use. */
  initMap(): void {
    const { maps } = this;
    if (!maps || this.owner.destroyed) return;
    const cities = this.showMarker() && this.mapOptionsCity();
    const keepsView = this.isUsed && !this.hasMarks && cities;
    this.zone.runOutsideAngular(() => (keepsView ? this.createMarker(cities) : this.draw(maps)));
  }

  private draw(maps: BaiduMaps): void {
    this.isUsed = this.hasMarks = false;
    const options = this.mapOptions();
    // A place of its own for each map: the service has no way to take one down.
    const place = document.createElement('div');
    this.box().nativeElement.replaceChildren(place);
    const map = (this.map = new maps.Map(place));
    for (const Control of [maps.ScaleControl, maps.MapTypeControl, maps.OverviewMapControl]) {
      map.addControl(new Control());
    }

    if (Array.isArray(options) && options.length === 1 && options[0].noLandmark != null) {
      const [{ city }] = options;
      const position = positionOf(maps, options[0]);
      if (position) map.centerAndZoom(position, 11);
      if (city) map.setCurrentCity(city);
      return;
    }

    this.initialPoint = Array.isArray(options) ? undefined : positionOf(maps, options);
    if (Array.isArray(options)) this.drawList(maps, map, options);
    else if (options) this.drawRecord(maps, map, options);
    map.enableScrollWheelZoom(true);
    map.addEventListener('click', ({ point, overlay }) => this.tapped(point, !!overlay));
  }

  private drawRecord(maps: BaiduMaps, map: BaiduMap, record: MapRecord): void {
    const position = this.initialPoint;
    if (record.title) map.addControl(new maps.NavigationControl());
    if (!position) {
      // Nobody knows where the city lies, but the map service may.
      if (record.city) map.centerAndZoom(record.city, 11);
    } else if (this.showMarker()) {
      const cities = this.mapOptionsCity();
      map.centerAndZoom(position, 8);
      this.createMarker([record], this.zoom() || 10);
      if (cities) this.createMarker(cities, this.zoom() || 5);
    } else map.centerAndZoom(position, 5);
  }

  private drawList(maps: BaiduMaps, map: BaiduMap, records: MapRecord[]): void {
    for (const record of records) {
      const { baidulatitude, baidulongitude } = record;
      if (typeof baidulatitude !== 'string' && typeof baidulongitude !== 'string') continue;
      record.baidulatitude = Number(baidulatitude);
      record.baidulongitude = Number(baidulongitude);
    }
    const first = positionOf(maps, records[0]);
    if (first) map.centerAndZoom(first, 13);
    this.createMarker(records, 10);
  }

  private tapped(point: Coordinates, hitMark: boolean): void {
    const { marksTapped } = this;
    this.tell(this.mapClick, !hitMark);
    if (this.goTrip()) {
      this.createMarker([{ latitude: point.lat, longitude: point.lng }], 15);
      this.offer(() => placesAround(this.maps!, point));
      this.phone.closeKeyboard();
    }
    marksTapped?.(hitMark);
  }

  /** Puts marks for these records on the map, in place of all others. Without a zoom, it stays where it is. */
  createMarker(records: MapRecord[], zoom?: number): void {
    const { maps, map } = this;
    if (!maps || !map) return;
    map.clearOverlays();
    this.hasMarks = records.length > 0;
    if (this.isHotelList() == null) {
      this.marksTapped = drawPlaceMarks(maps, map, records, {
        zoom,
        areCities: this.isStaffMap(),
        movable: !!this.allowDrage(),
        moved: (position) => this.offer(() => placesAround(maps, position)),
        chosen: (at) => this.tell(this.staffMapData, at === undefined ? null : (this.mapOptionsCity()?.[at] ?? null)),
      });
    } else {
      this.marksTapped = drawHotelMarks(maps, map, records, {
        hotel: (hotel) => this.tell(this.hotelData, hotel),
        blank: (isBlank) => this.tell(this.mapClick, isBlank),
      });
    }
  }

  private search(): void {
    const keyword = this.inputOption();
    this.offer(
      keyword
        ? async () => {
            await this.createTag();
            if (this.initialPoint) this.map!.centerAndZoom(this.initialPoint, 20);
            return searchPlaces(this.maps!, this.map!, keyword);
          }
        : undefined,
    );
  }

  /** Asks once more for places that could not be had. */
  retry(): void {
    this.offer(this.find);
  }

  /** Hands places to the page, unless it has asked for others meanwhile, or for none. */
  private offer(find: (() => Promise<MapPlace[]>) | undefined): void {
    this.find = find;
    this.newest(
      async () => find && inTime(find()),
      (found) => found && this.tell(this.searchOptions, found),
    ).catch((error) => {
      console.error(error);
      this.tell(this.searchOptions, undefined);
    });
  }

  private showSelected(): void {
    const place = this.selectedPlace();
    const options = this.mapOptions();
    if (!this.maps || !place || !options || Array.isArray(options)) return;
    if (place.point) {
      options.latitude = place.point.lat;
      options.longitude = place.point.lng;
      this.createMarker([options], 15);
    } else if (place.latitude) this.map?.centerAndZoom(positionOf(this.maps, place)!, 5);
  }

  private tell<T>(listeners: OutputEmitterRef<T>, value: T): void {
    if (!this.owner.destroyed) this.zone.run(() => listeners.emit(value));
  }
}
