/** The fields of a city that a picker uses. The chosen city also has all other fields from the server. */
export interface City {
  id: string;
  name: string;
  isAbroad?: boolean | null;
  code?: string | null;
  /** The province, country and so on to which the place belongs. */
  parents?: { name: string }[];
}

/**
 * Loads the cities for a picker, and formats their names. The fields below have the values for the pickers in booking,
 * pay and car. Other pickers override them.
 */
export abstract class CitySource<C extends City> {
  /** The search starts when the user hasn't typed for this time, in milliseconds. */
  readonly pause: number = 1000;
  /**
   * Whether the picker shows headings without cities below them: the heading of the recent cities if there are none,
   * and the heading of a letter that the user has closed.
   */
  readonly keepsHeadings: boolean = true;
  /** Whether an empty search field also starts a search. If not, the previous hits stay. */
  readonly searchesEmpty: boolean = false;

  /** The popular cities. Undefined in place of each city that couldn't be loaded. */
  abstract hotCities(isAbroad: boolean): Promise<(C | undefined)[]>;
  /** `page` counts from 1. An empty page ends the list. */
  abstract citiesOf(letter: string, isAbroad: boolean, page: number): Promise<C[]>;
  abstract search(keyword: string): Promise<C[]>;

  /** A text after the city's name, which distinguishes cities of the same name. */
  noteOf(city: C): string {
    const parent = this.parentOf(city);
    if (!parent) return '';
    return city.isAbroad && city.code ? `(${city.code}/${parent.name})` : `(${parent.name})`;
  }

  /** The province, country and so on of a hit. `beside` is displayed after the name, `below` in a second line. */
  placesOf({ parents }: C): { beside?: string; below?: string } {
    return { beside: parents?.map(({ name }) => `-${name}`).join('') };
  }

  protected parentOf(city: C): { name: string } | null | undefined {
    return city.parents?.[0];
  }
}
