/*
 * Checks the marker labels and the route texts, using trips reduced to the fields that `marksOf`
 * reads.
 */
import { type MappedTrip, marksOf, routeOf } from './mapped-trips';

/**
 * The cast hides the missing fields, so these trips don't suit functions that read `accompanyList`
 * or `placeList`.
 */
const trip = (name: string, city: string | null = '北京') =>
  ({ staffId: name, staff: { name }, city: city && { name: city } }) as MappedTrip;

it('a marker shows the number of people, or of records if the name is cut, and unknown cities have no marker', () => {
  // Three records of two people: a name of three characters gives 2, but one of four is cut and
  // gives 3.
  const group = (name: string) => [trip(name), trip(name), trip('张伟')];
  const marks = marksOf([group('林晓舟'), [], [trip('张伟', null)], group('欧阳予安')]);
  expect(marks.map(({ name }) => name)).toEqual(['林晓舟(2)', '阳予安..(3)']);
});

it.each([
  [['a', 'b'], '杭州-北京'],
  [['a', 'unknown', 'b'], '杭州--北京'],
  [['', 'b'], '北京'],
])('the route through the places %j is shown as %s', (places, route) => {
  // An unknown code keeps its dash, hence the double one, but an empty code puts no dash before
  // the next place.
  expect(routeOf(places, (code) => ({ a: '杭州', b: '北京' })[code])).toBe(route);
});
