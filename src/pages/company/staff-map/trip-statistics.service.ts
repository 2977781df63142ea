/*
 * Loads a company's trips for one day and turns the raw records into trips that the views can
 * show. A day's request yields groups of records, and each record is completed with its staff
 * member, its city and a readable route. The lookups run in parallel, but their results keep the
 * order of the records.
 */
import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { HostApi, type Reply } from '@api/http/host-api';
import { ModelRegistry } from '@api/model';
import { CityService } from '@app/services/city.service';
import { currentMember } from '@app/services/current-member';
import { urlPath } from '@shared/url-path';
import { type MappedTrip, type Traveller, type TripStatisticRecord, routeOf } from './mapped-trips';

export type DayKind = 'TODAY' | 'TOMORROW';

export interface Day {
  total: number;
  /** The trips of each city. */
  groups: MappedTrip[][];
}

/** The server selects the trips of today and tomorrow. */
@Injectable({ providedIn: 'root' })
export class TripStatisticsService {
  private readonly host = inject(HostApi);
  private readonly cities = inject(CityService);

  async day(type: DayKind): Promise<Day> {
    const { company } = await currentMember();
    const { data } = await this.host.raw.query<
      Reply<{ total: number; detail?: Record<string, TripStatisticRecord[] | null> }>
    >(urlPath`/api/v1/tripstatistics/today`, { id: company.id, type });
    if (!data) throw ERR.DATA_NOT_EXIST();
    // A missing detail gives no groups, and a null group becomes an empty one: two records under
    // one key and null under another give groups of 2 and 0 trips.
    const groups = Object.values(data.detail ?? {}).map((group) =>
      Promise.all((group ?? []).map((each) => this.mapped(each))),
    );
    return { total: data.total, groups: await Promise.all(groups) };
  }

  /**
   * The companions, then the traveller. Empty if there are no companions. Null or undefined stands for a person who
   * can't be found.
   */
  async partyOf({ accompanyList, staff }: MappedTrip): Promise<(Traveller | null | undefined)[]> {
    const companions = await Promise.all(accompanyList.map((id) => ModelRegistry.staff.get(id)));
    // Two companions give three entries, with the traveller last.
    return companions.length ? [...companions, staff] : [];
  }

  private async mapped(record: TripStatisticRecord): Promise<MappedTrip> {
    const { cities } = this;
    const [staff, city] = await Promise.all([
      ModelRegistry.staff.get(record.staffId),
      cities.fetchCityMap(record.cityId),
    ]);
    // The route reads place names from cityMap synchronously, so these lookups must settle first.
    // With allSettled, one failed place doesn't reject the whole day, whereas a failed lookup of
    // the staff member or the main city does.
    await Promise.allSettled(record.placeList.map((code) => cities.fetchCityMap(code)));
    return { ...record, staff, city, route: routeOf(record.placeList, (code) => cities.cityMap[code]?.name) };
  }
}
