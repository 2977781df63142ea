/*
 * Checks which lines `CarTrack` leaves on the map while a car approaches the passenger and during
 * the ride. A small fake map records the lines, and its cars finish each move at once, so the
 * tests can compare the trails without waiting for an animation.
 */
import { type LngLat, type MovingListener } from '@app/platform/amap';
import { CarTrack } from './car-track';
import { type OpenMap } from './open-map';

/**
 * Uses each number as both longitude and latitude, so a single number identifies a place in the
 * expected trails.
 */
const at = (...places: number[]) => places.map((place) => ({ longitude: place, latitude: place }));

/** A map on which cars reach their next position immediately. */
function fakeMap() {
  const lines = new Set<Polyline>();
  class Polyline {
    path: LngLat[] = [];
    constructor(readonly options: { strokeColor: string }) {
      lines.add(this);
    }
    setPath = (path: LngLat[]) => (this.path = path);
  }
  class Marker {
    listeners = new Set<MovingListener>();
    on = (_: string, listener: MovingListener) => this.listeners.add(listener);
    off = (_: string, listener: MovingListener) => this.listeners.delete(listener);
    /**
     * Reports the whole path as passed in one synchronous call.
     */
    moveAlong = (passedPath: LngLat[]) => this.listeners.forEach((listener) => listener({ passedPath }));
  }
  const map = { setCenter() {}, setFitView() {}, remove: (line: Polyline) => lines.delete(line) };
  const car = new CarTrack({ maps: { Marker, Polyline, Pixel: Object }, map } as unknown as OpenMap);
  // Lists each line that has points as its colour and longitudes, such as `#AF5 2,4`. Removed
  // lines are gone from the set.
  const trails = () =>
    [...lines]
      .filter(({ path }) => path.length)
      .map(({ options, path }) => `${options.strokeColor} ${path.map(([lng]) => lng)}`);
  return { car, trails };
}

it('moves the car from its last position, unless the newest position is the first one', () => {
  const { car, trails } = fakeMap();
  for (const positions of [at(), at(0)]) car.setCarPosition(positions);
  expect(car.marker).toBeUndefined();

  // The last place of a list counts: [1, 2] puts the car at 2, [9, 4] draws 2 to 4, and [5] draws
  // 4 to 5. The empty list, [3, 1] and the repeated 4 add no line.
  for (const positions of [at(1, 2), at(), at(3, 1), at(9, 4), at(4), at(5)]) car.setCarPosition(positions);
  expect(trails()).toEqual(['#AF5 2,4', '#AF5 4,5']);
});

it('draws the ride piece by piece, in place of the line to the passenger', () => {
  const { car, trails } = fakeMap();
  for (const positions of [at(1), at(2), at(3)]) car.setCarPosition(positions);
  car.removePickupTrail();
  for (const position of at(4, 5, 6)) car.drawRide(position);
  // The first ride position has nothing to connect to, so its line holds a single point.
  expect(trails()).toEqual(['#28F 4', '#28F 4,5', '#28F 5,6']);

  car.removeMarker();
  // The ride goes on from 6 even though the marker was removed, and a new marker appears.
  car.drawRide(at(7)[0]);
  expect(car.marker).toBeDefined();
  expect(trails().at(-1)).toBe('#28F 6,7');
});
