/** What a picker reads of a city. All other fields are carried along. */
export interface City {
  id: string;
  name: string;
  isAbroad?: boolean | null;
  code?: string | null;
  /** The places above it. */
  parents?: { name: string }[];
}

/**
 * Where a picker's cities come from, and how it names them. What is not abstract stands as the packages' pickers
 * have it.
 */
export abstract class CitySource<C extends City> {
  /** How long typing has to pause before a search, in milliseconds. */
  readonly pause: number = 1000;
  /** Whether the heading of the recent choices stands above none, and that of a letter above its closed list. */
  readonly keepsHeadings: boolean = true;
  /** Whether an emptied field is searched for too; if not, the last hits stay. */
  readonly searchesEmpty: boolean = false;

  /** Nothing in the place of a city that can't be had just now. */
  abstract hotCities(isAbroad: boolean): Promise<(C | undefined)[]>;
  /** Pages count from 1; an empty one ends the list. */
  abstract citiesOf(letter: string, isAbroad: boolean, page: number): Promise<C[]>;
  abstract search(keyword: string): Promise<C[]>;

  /** What tells a city of the letter list from others of its name. */
  noteOf(city: C): string {
    const parent = this.parentOf(city);
    if (!parent) return '';
    return city.isAbroad && city.code ? `(${city.code}/${parent.name})` : `(${parent.name})`;
  }

  /** The places above a hit: beside its name, or on a line below it. */
  placesOf({ parents }: C): { beside?: string; below?: string } {
    return { beside: parents?.map(({ name }) => `-${name}`).join('') };
  }

  protected parentOf(city: C): { name: string } | null | undefined {
    return city.parents?.[0];
  }
}
