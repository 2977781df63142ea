/*
 * Checks the place data and its search through the functions in `world/places`, and the paging by
 * letter through the place module. The expected ids, names and counts are literal values, so a
 * change of the place data can fail these tests too.
 */
import { RegionPlaceIds } from '@api/model/enums';
import { placeOf, placesAbove, searchPlaces } from './world/places';
import placeModule from './modules/place';

const names = (places: { name: string }[]) => places.map(({ name }) => name);

describe('the place service', () => {
  it('knows the popular cities, and whether they are abroad', () => {
    const home = '2038349 1796231 1795563 1809857 1792943 1815285 1808925 1814068 1791243 1814905'.split(' ');
    const abroad = '1735161 1880252 1609348 2147714 800000902 800000922 800000921 1850147 2968815 5777855'.split(' ');
    // An unknown id gives undefined, which equals neither false nor true, so a missing city fails
    // here as well.
    expect(home.map((id) => placeOf(id)?.isAbroad)).toEqual(home.map(() => false));
    expect(abroad.map((id) => placeOf(id)?.isAbroad)).toEqual(abroad.map(() => true));
    expect(placeOf('2147714')).toMatchObject({ name: '悉尼', timezone: 'Australia/Sydney', latitude: -33.87 });
  });

  it.each([
    ['苏州', '苏州'],
    ['sz', '深圳'],
    ['su zhou', '苏州'],
    ['sf', '旧金山'],
  ])('"%s" finds %s first', (text, city) => {
    // Only the first hit is compared, because a short text may match further places.
    expect(names(searchPlaces(text))[0]).toBe(city);
  });

  it('returns the places that contain a place', () => {
    const [kunshan] = searchPlaces('昆山');
    // The nearest container comes first: city, province, country.
    expect(names(placesAbove(kunshan.id, 2))).toEqual(['苏州', '江苏省', '中国']);
    expect(placeOf(RegionPlaceIds.domestic)?.parentId).toBe('1');
  });

  it('returns the places under a letter page by page', () => {
    const page = (number: number) =>
      placeModule.getCitiesByLetter({} as never, { isAbroad: false, letter: 'S', limit: 20, page: number });
    // There are 23 places under this letter, so page 1 is full, page 2 has the remaining 3, and a
    // page past the end is empty instead of an error.
    expect([1, 2, 3].map((number) => page(number).length)).toEqual([20, 3, 0]);
  });
});
