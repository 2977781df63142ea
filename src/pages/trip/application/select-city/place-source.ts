/*
 * Feeds the city picker by passing its requests to `PlaceQueries` and `CityService`, and turns the
 * parents stored on each place into the picker's labels.
 */
import { Injectable, inject } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { hotCities } from '@shared/hot-cities';
import { type Place } from '@models/place/place';
import { CitySource } from '@ui/city-picker/city-source';
import { PlaceQueries } from './place-queries';

/** The places in the host app's city picker. The packages have their own sources. */
@Injectable({ providedIn: 'root' })
export class PlaceSource extends CitySource<Place> {
  private readonly cities = inject(CityService);
  private readonly places = inject(PlaceQueries);

  override readonly pause = 150;
  override readonly keepsHeadings = false;
  override readonly searchesEmpty = true;

  async hotCities(isAbroad: boolean): Promise<(Place | undefined)[]> {
    const lookups = hotCities[isAbroad ? 'abroad' : 'domestic'].map(({ id }) => this.cities.fetchCityMap(id));
    const answers = await Promise.allSettled(lookups);
    // A failed lookup keeps its slot as undefined, while a city that isn't found disappears. One
    // found, one unknown and one failed city give [copy, undefined]. The copy keeps changes to an
    // entry's own fields away from the object that `CityService` returned.
    return answers.flatMap((answer) => {
      if (answer.status === 'rejected') return undefined;
      return answer.value ? { ...answer.value } : [];
    });
  }

  citiesOf(letter: string, isAbroad: boolean, page: number): Promise<Place[]> {
    return this.places.getCitiesByLetter(letter, isAbroad, page);
  }

  search(keyword: string): Promise<Place[]> {
    return this.places.queryAllPlaces(keyword);
  }

  /**
   * Only `search` fills `parents` here. For places without them, `below` is undefined.
   */
  override placesOf({ parents }: Place) {
    return { below: parents?.map(({ name }) => name).join(',') };
  }

  /**
   * For a search hit this is the province or country that `getRootParent` found. For a city listed
   * by letter it is the direct parent.
   */
  protected override parentOf({ rootParent }: Place) {
    return rootParent;
  }
}
