import { Injectable, inject } from '@angular/core';
import { RegionPlaceIds } from '@api/model';
import { API } from '@api/rpc/client';
import { CityService } from '@app/services/city.service';
import { type Place } from '@models/place/place';

/** The `parentId` of all countries. */
const ROOT = RegionPlaceIds.abroad;
const MOST_HITS = 15;

/** Finds places with their parents, so users can tell places of the same name apart. */
@Injectable({ providedIn: 'root' })
export class PlaceQueries {
  private readonly cities = inject(CityService);
  private readonly places = API.module('place');

  async queryAllPlaces(keyword: string): Promise<Place[]> {
    const found = (await this.places.queryPlace({ keyword })) || [];
    const isFirst = ({ id }: Place, at: number) => found.findIndex((each) => each.id === id) === at;
    const hits = found.filter(isFirst).slice(0, MOST_HITS);
    await Promise.all(
      hits.map(async (hit) => {
        const [rootParent, parents] = await Promise.all([
          this.getRootParent(hit),
          this.places.getParents({ id: hit.id, type: 2 }),
        ]);
        Object.assign(hit, { rootParent, parents });
      }),
    );
    return hits;
  }

  /** The first page is 1. */
  async getCitiesByLetter(letter: string, isAbroad: boolean, page: number): Promise<Place[]> {
    const found = (await this.places.getCitiesByLetter({ isAbroad, letter, limit: 20, page })) || [];
    await Promise.all(found.map(async (place) => (place.rootParent = await this.parentOf(place))));
    return found;
  }

  /** The country of a foreign place, or the province of a domestic one. For a province, its country. */
  async getRootParent(place: Place): Promise<Place | null> {
    const parent = await this.parentOf(place);
    if (!parent || isTop(parent)) return parent;
    const isBelowProvince = !(Number(place.type) <= 1) && parent.type !== 1;
    return place.isAbroad || isBelowProvince ? this.getRootParent(parent) : parent;
  }

  private async parentOf(place: Place): Promise<Place | null> {
    return isTop(place) ? null : ((await this.cities.fetchCityMap(place.parentId)) ?? null);
  }
}

const isTop = ({ parentId }: Place) => !parentId || parentId === ROOT;
