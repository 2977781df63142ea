/*
 * Puts a marker on each known city where staff are on a given day, and lists trips for the marker
 * that is selected. Both days are loaded at the start, and `getMapOptions` then builds the markers
 * of one day from the loaded groups. Selecting a marker fills `tripPlans`, from which `cards`
 * takes a short preview and `getMore` opens the full list.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { PageBase } from '@app/services/page-base';
import { LoadedRecord } from '@shared/loaded-record';
import { TitleBarComponent } from '@ui/title-bar.component';
import { BaiduMapComponent } from '@widgets/map/baidu-map.component';
import { type MapRecord } from '@widgets/map/marks';
import { staffMapTpPage } from '../pages';
import { type CityMark, type MappedTrip, mapTitle, marksOf, ownRecords } from './mapped-trips';
import { TripCardComponent } from './trip-card.component';
import { type DayKind, TripStatisticsService } from './trip-statistics.service';

/** Shows where the company's staff are today and will be tomorrow. */
@Component({
  imports: [BaiduMapComponent, TitleBarComponent, TripCardComponent],
  templateUrl: './staff-map.page.html',
  styleUrl: './staff-map.page.scss',
})
export class StaffMapPage extends PageBase implements OnInit {
  private readonly statistics = inject(TripStatisticsService);

  /**
   * The keys must match `DayKind`, because `getMapOptions` uses the kind to find its record.
   * Switching days needs no request.
   */
  protected readonly days = {
    TODAY: new LoadedRecord(() => this.statistics.day('TODAY')),
    TOMORROW: new LoadedRecord(() => this.statistics.day('TOMORROW')),
  };
  protected readonly segments: { kind: DayKind; text: string }[] = [
    { kind: 'TODAY', text: '正在出差' },
    { kind: 'TOMORROW', text: '即将出差' },
  ];
  protected selectedTimeType: DayKind = 'TODAY';
  /** The centre of the map: Beijing until there is a city to show. */
  protected mapOptions: MapRecord = { longitude: 116.404, latitude: 39.915, title: mapTitle };
  protected mapOptionsCity: CityMark[] = [];
  protected showMarker = false;
  /** The trips to the selected city. */
  protected tripPlans: MappedTrip[] = [];

  protected get cards(): MappedTrip[] {
    // Companions are removed before the cut. Of five records with two companions' among them, the
    // first two of the remaining three are shown.
    return ownRecords(this.tripPlans).slice(0, 2);
  }

  protected get hasFailed(): boolean {
    // One failed day is enough, and `load` then leaves the map as it is.
    return !!(this.days.TODAY.error || this.days.TOMORROW.error);
  }

  protected get isLoading(): boolean {
    // A failure takes precedence, so the page doesn't count as loading once either day has an
    // error, even if the other is still on its way.
    return !this.hasFailed && Object.values(this.days).some(({ loading }) => loading);
  }

  ngOnInit(): void {
    void this.load();
  }

  async load(): Promise<void> {
    await Promise.all(Object.values(this.days).map((day) => day.reload()));
    // Checked after both reloads have ended, when both errors are known. A successful load selects
    // today, whichever day was selected before.
    if (!this.hasFailed) this.getMapOptions('TODAY');
  }

  getMapOptions(kind: DayKind): void {
    this.selectedTimeType = kind;
    // The selected trips belong to a marker of the previous markers, which are replaced below.
    this.tripPlans = [];
    this.mapOptionsCity = marksOf(this.days[kind].value?.groups ?? []);
    // Centres the map on the last marker: the third of three. A day without markers keeps the
    // previous centre.
    this.mapOptions = this.mapOptionsCity.at(-1) ?? this.mapOptions;
    this.showMarker = true;
  }

  selectStaff(city: MapRecord | null): void {
    // The cast holds only for markers from `mapOptionsCity`, which carry their trips in `place`.
    // Null clears the selection.
    this.tripPlans = (city as CityMark | null)?.place ?? [];
  }

  getMore(tripPlans: MappedTrip[]): void {
    this.overlays.modal(staffMapTpPage, { tripPlans });
  }
}
