import { type LngLat, type Marker, type MovingListener, type Polyline, markerPictures } from '@app/platform/amap';
import { type Position } from '../core/car-order';
import { imagesUrl } from '../core/pictures';
import { type OpenMap, lngLat } from './open-map';

/** In kilometres per hour. */
const speed = 60;
const pickupLine = { strokeColor: '#AF5', strokeWeight: 6 };
const rideLine = { strokeColor: '#28F', strokeWeight: 6 };

/** The driver's car on the map, and the lines behind it. */
export class CarTrack {
  marker?: Marker;
  /** One line for each move on the way to the passenger. */
  private beforeDrivingPassedPolylines: Polyline[] = [];
  private remembered: Position[] = [];
  /** Empty, or the car's last position during the ride. */
  private lastLocation: Position[] = [];
  private drawPassed?: MovingListener;

  constructor(private readonly on: OpenMap) {}

  /** Shows the car on its way to the passenger. The last position is the newest. */
  setCarPosition(positions: Position[]): void {
    if (this.marker) this.startRun(positions);
    else this.set(positions);
  }

  set(positions: Position[]): void {
    const [first] = positions;
    if (!first) return;
    this.remembered = positions;
    if (!first.longitude || !first.latitude) return;
    this.place(first, { icon: imagesUrl.car });
    this.on.map.setCenter(lngLat(first));
  }

  startRun(positions: Position[]): void {
    const [first, last, newest] = [this.remembered[0], this.remembered.at(-1), positions.at(-1)];
    if (!newest || !last || (newest.latitude === first.latitude && newest.longitude === first.longitude)) return;
    this.remembered = [newest];
    const line = new this.on.maps.Polyline({ map: this.on.map, ...pickupLine });
    this.beforeDrivingPassedPolylines.push(line);
    this.move([last, newest].map(lngLat), line);
  }

  removePickupTrail(): void {
    for (const line of this.beforeDrivingPassedPolylines.splice(0)) this.on.map.remove(line);
  }

  drawRide(newest: Position): void {
    const { maps, map } = this.on;
    // If the user returns to the page during the ride, the map has no car yet.
    if (!this.marker) this.place(this.lastLocation[0] ?? newest, { icon: imagesUrl.car });
    const path = [...this.lastLocation, newest].map(lngLat);
    this.lastLocation = [newest];
    new maps.Polyline({ map, path, ...rideLine, strokeOpacity: 0, showDir: true });
    const afterDrivingPassedPolyline = new maps.Polyline({ map, ...rideLine });
    this.move(path, afterDrivingPassedPolyline);
    if (this.marker) map.setFitView([this.marker]);
  }

  // Nothing in the app uses this yet.
  /** Shows a car that faces north. In the map service's picture, the car faces east. */
  creatMarker(position: Position): void {
    this.place(position, { icon: markerPictures.car, angle: -90 });
  }

  removeMarker(): void {
    if (this.marker) this.on.map.remove(this.marker);
    this.marker = undefined;
  }

  private place(position: Position, look: { icon: string; angle?: number }): void {
    const { maps, map } = this.on;
    const offset = new maps.Pixel(-26, -13);
    this.marker = new maps.Marker({
      map,
      position: lngLat(position),
      title: '车辆',
      offset,
      autoRotation: true,
      ...look,
    });
  }

  /** Moves the car. `line` grows behind the car, and older lines don't change. */
  private move(path: LngLat[], line: Polyline): void {
    const { marker } = this;
    if (!marker) return;
    if (this.drawPassed) marker.off('moving', this.drawPassed);
    this.drawPassed = ({ passedPath }) => line.setPath(passedPath);
    marker.on('moving', this.drawPassed);
    marker.moveAlong(path, speed);
  }
}
