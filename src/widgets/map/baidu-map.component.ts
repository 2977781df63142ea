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
import { withTimeout, cachedAnswer } from '@shared/timeouts';
import { placesAround, searchPlaces } from './find-places';
import { drawHotelMarks } from './hotel-marks';
import { type MapRecord, positionOf } from './marks';
import { drawPlaceMarks } from './place-marks';

/** A result of the map's search, or only a position. */
export type ChosenPlace = Partial<MapPlace> & Pick<MapRecord, 'latitude' | 'longitude'>;

/**
 * A map with cities and their staff (`isStaffMap`), a list of hotels (`isHotelList`), or a single place. The user can
 * drag the place (`allowDrage`), search for it (`inputOption`) or tap it on the map (`goTrip`).
 */
@Component({
  selector: 'baidu-map',
  template: '<div #box id="container" (pointerdown)="isUsed = true" (wheel)="isUsed = true"></div>',
  styleUrl: './baidu-map.component.scss',
})
export class BaiduMapComponent implements OnChanges {
  /** The map stores in these objects whether a marker is chosen, and the position of the chosen place. */
  readonly mapOptions = input<MapRecord | MapRecord[]>();
  readonly mapOptionsCity = input<MapRecord[]>();
  readonly isStaffMap = input(false, { transform: booleanAttribute });
  // Nothing in the app uses this yet.
  readonly isHotelList = input<unknown>();
  readonly inputOption = input<string>();
  readonly selectedPlace = input<ChosenPlace>();
  readonly showMarker = input<boolean>();
  readonly allowDrage = input<boolean>();
  readonly zoom = input<number>();
  readonly goTrip = input<boolean>();

  /** Emits the places found by a search, a tap or a drag. Undefined if the request failed. */
  readonly searchOptions = output<MapPlace[] | undefined>();
  // Nothing in the app uses this yet.
  /** Emits the hotel that the user taps. */
  readonly hotelData = output<MapRecord>();
  // Nothing in the app uses this yet.
  /** Emits after each tap. True if the tap didn't hit a marker. */
  readonly mapClick = output<boolean>();
  /** Emits the chosen city, or null if the user has deselected it. */
  readonly staffMapData = output<MapRecord | null>();

  private readonly zone = inject(NgZone);
  private readonly owner = inject(DestroyRef);
  private readonly phone = inject(PhoneShell);
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');

  private maps?: BaiduMaps;
  private map?: BaiduMap;
  /** The centre of the map when a search starts. */
  private initialPoint?: Coordinates;
  /** Updates the markers after a tap on the map. */
  private marksTapped?: (hitMark: boolean) => void;
  private hasMarks = false;
  /** Whether the user has already moved the map. */
  protected isUsed = false;
  private readonly newest = latest();
  /** The latest request for places, for `retry()`. */
  private find?: () => Promise<MapPlace[]>;

  ngOnChanges({ inputOption, selectedPlace, ...shown }: SimpleChanges): void {
    // If the map service's script couldn't be loaded, the next change or search loads it again.
    if (!this.maps) this.createTag().catch(() => {});
    else if (Object.keys(shown).length) this.initMap();
    if (inputOption && !inputOption.firstChange) this.search();
    if (selectedPlace) this.showSelected();
  }

  readonly createTag = cachedAnswer(async () => {
    const maps = await loadBaiduMaps();
    await laidOut(this.box().nativeElement);
    this.maps = maps;
    this.initMap();
  });

  /** Draws the map again. But if the user moved the map before the cities were loaded, only adds their markers. */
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
    // Each map gets a new element, because the map service can't remove a map from its element.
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
      // The position of the city is unknown, but the map service may find the city by its name.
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

  /** Replaces all markers. Without `zoom`, the map doesn't move. */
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

  /** Repeats the latest request for places. */
  retry(): void {
    this.offer(this.find);
  }

  /**
   * Emits the found places, unless a newer request has started meanwhile. Without `find`, only cancels the previous
   * request.
   */
  private offer(find: (() => Promise<MapPlace[]>) | undefined): void {
    this.find = find;
    this.newest(
      async () => find && withTimeout(find()),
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
