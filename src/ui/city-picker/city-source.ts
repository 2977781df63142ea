/** The fields that a picker uses. The chosen city also has all other fields from the server. */
export interface City {
  id: string;
  name: string;
  isAbroad?: boolean | null;
  code?: string | null;
  /** The province, country and so on to which the place belongs. */
  parents?: { name: string }[];
}

/** The fields below have the values for the pickers in booking and car. Other pickers override them. */
export abstract class CitySource<C extends City> {
  /** The search starts after this pause in typing, in milliseconds. */
  readonly pause: number = 1000;
  /**
   * Whether headings without cities are shown: for the recent cities, and for a letter whose cities the user has
   * hidden.
   */
  readonly keepsHeadings: boolean = true;
  /** Whether an empty search field also starts a search. If not, the previous hits stay. */
  readonly searchesEmpty: boolean = false;

  /** Contains undefined in place of each city that couldn't be loaded. */
  abstract hotCities(isAbroad: boolean): Promise<(C | undefined)[]>;
  /** `page` counts from 1. An empty page ends the list. */
  abstract citiesOf(letter: string, isAbroad: boolean, page: number): Promise<C[]>;
  abstract search(keyword: string): Promise<C[]>;

  /** Shown after the name, to distinguish cities of the same name. */
  noteOf(city: C): string {
    const parent = this.parentOf(city);
    if (!parent) return '';
    return city.isAbroad && city.code ? `(${city.code}/${parent.name})` : `(${parent.name})`;
  }

  /** `beside` is displayed after the name, and `below` in a second line. */
  placesOf({ parents }: C): { beside?: string; below?: string } {
    return { beside: parents?.map(({ name }) => `-${name}`).join('') };
  }

  protected parentOf(city: C): { name: string } | null | undefined {
    return city.parents?.[0];
  }
}
