import {
  Component,
  DestroyRef,
  type ElementRef,
  NgZone,
  type OnChanges,
  type OnInit,
  type OutputEmitterRef,
  type SimpleChanges,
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
import { placesAround, searchPlaces } from './find-places';
import { drawHotelMarks } from './hotel-marks';
import { type MapRecord, positionOf } from './marks';
import { drawPlaceMarks } from './place-marks';

/** What the page has chosen: one of the places that the map found, or a position. */
export type ChosenPlace = Partial<MapPlace> & Pick<MapRecord, 'latitude' | 'longitude'>;

/**
 * A map that fills its element. What it shows follows from what the page binds: the cities where staff are, a
 * list of hotels (`isHotelList`), or a single place, which the user can drag (`allowDrage`), search for
 * (`inputOption`) and tap (`goTrip`).
 */
@Component({
  selector: 'baidu-map',
  template: '<div #box id="container" (pointerdown)="settle()"></div>',
  styleUrl: './baidu-map.component.scss',
})
export class BaiduMapComponent implements OnChanges, OnInit {
  /** The map writes into the records whether they are chosen, and where the chosen place lies. */
  readonly mapOptions = input<MapRecord | MapRecord[]>();
  readonly mapOptionsCity = input<MapRecord[]>();
  readonly isHotelList = input<unknown>();
  readonly inputOption = input<string>();
  readonly selectedPlace = input<ChosenPlace>();
  readonly showMarker = input<boolean>();
  readonly allowDrage = input<boolean>();
  readonly zoom = input<number>();
  readonly goTrip = input<boolean>();

  /** The places that a search, a tap or a drag found. */
  readonly searchOptions = output<MapPlace[]>();
  /** The hotel that was tapped. */
  readonly hotelData = output<MapRecord>();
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
  /** The keyword changed before there was a map to search. */
  private mustSearch = false;
  /** Where searches start. */
  private initialPoint?: Coordinates;
  /** What the present marks do when the map is tapped. */
  private marksTapped?: (hitMark: boolean) => void;
  /** The drawings to come in a map that has just opened. */
  private readonly startTimers: ReturnType<typeof setTimeout>[] = [];
  private readonly newest = latest();

  ngOnChanges({ mapOptions, mapOptionsCity, inputOption, selectedPlace }: SimpleChanges): void {
    this.createTag();
    if ((mapOptions && !mapOptions.firstChange) || mapOptionsCity) {
      const timer = this.redrawIn(500);
      if (mapOptionsCity?.firstChange) this.startTimers.push(timer);
    }
    if (inputOption && !inputOption.firstChange) this.search();
    if (selectedPlace) this.showSelected();
  }

  /** Pages fill in the records while they open, so the map is drawn again after a while. */
  ngOnInit(): void {
    this.startTimers.push(this.redrawIn(1500));
  }

  /** A map that the user has begun to use stays. */
  protected settle(): void {
    if (this.map) this.startTimers.forEach(clearTimeout);
  }

  private redrawIn(wait: number): ReturnType<typeof setTimeout> {
    return this.zone.runOutsideAngular(() => setTimeout(() => this.initMap(), wait));
  }

  /** Sees to it that the map service's script is there, and draws as soon as it is. */
  createTag(): void {
    if (this.maps) return;
    loadBaiduMaps().then(
      (maps) => {
        if (this.maps) return;
        this.maps = maps;
        this.initMap();
        if (this.mustSearch) this.search();
      },
      // The next change asks for it again.
      () => {},
    );
  }

  /** Draws everything anew. */
  initMap(): void {
    if (!this.maps || this.owner.destroyed) return;
    this.zone.runOutsideAngular(() => this.draw(this.maps!));
  }

  private draw(maps: BaiduMaps): void {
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
      this.offer(placesAround(this.maps!, point));
      this.phone.closeKeyboard();
    }
    marksTapped?.(hitMark);
  }

  /** Puts marks for these records on the map, in place of all others. */
  createMarker(records: MapRecord[], zoom: number): void {
    const { maps, map } = this;
    if (!maps || !map) return;
    map.clearOverlays();
    if (this.isHotelList() == null) {
      const options = this.mapOptions();
      this.marksTapped = drawPlaceMarks(maps, map, records, {
        zoom,
        areCities: !Array.isArray(options) && options?.title === '员工分布',
        movable: !!this.allowDrage(),
        moved: (position) => this.offer(placesAround(maps, position)),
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
    const { maps, map } = this;
    this.mustSearch = !map;
    if (!maps || !map) return;
    if (this.initialPoint) map.centerAndZoom(this.initialPoint, 20);
    this.offer(searchPlaces(maps, map, this.inputOption() ?? ''));
  }

  /** Hands places to the page, unless it has asked for others meanwhile. */
  private offer(places: Promise<MapPlace[] | undefined>): void {
    void this.newest(
      () => places,
      (found) => found && this.tell(this.searchOptions, found),
    );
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
    this.zone.run(() => listeners.emit(value));
  }
}
