import { type BaiduMaps, type Coordinates, type Icon } from '@app/platform/baidu-maps';

/** A place, a city with its staff, or a hotel. */
export interface MapRecord {
  latitude?: number;
  longitude?: number;
  /** In the map service's coordinates. These fields take precedence over `latitude` and `longitude`. */
  baidulatitude?: number | string;
  baidulongitude?: number | string;
  /** On a map of a single place, a title adds zoom buttons. */
  title?: string;
  name?: string;
  cityName?: string;
  /** The name of an uploaded picture, or a web address. The picture replaces the usual marker. */
  avatar?: string;
  hotelCNName?: string;
  hotelName?: string;
  /** Set if this record in a list of hotels is a landmark. */
  hadLandmark?: unknown;
  /** A list of one record with this flag gives a map without markers. */
  noLandmark?: unknown;
  city?: string;
  /** Set by the map: whether the marker is chosen. */
  hasSelected?: boolean;
}

export function positionOf(maps: BaiduMaps, record: MapRecord | undefined): Coordinates | undefined {
  const { baidulongitude, baidulatitude, longitude, latitude } = record ?? {};
  const [lng, lat] = baidulongitude ? [baidulongitude, baidulatitude] : [longitude, latitude];
  return lng == null || lat == null ? undefined : new maps.Point(Number(lng), Number(lat));
}

/** The icon for a speech bubble with a dot below it. The dot marks the position. */
export function pictureIcon({ Icon, Size }: BaiduMaps, picture: string, width: number, height: number): Icon {
  const size = new Size(width, height);
  return new Icon(picture, size, { anchor: new Size(width / 2, height * dotAt), imageSize: size });
}

/** The height of the dot's centre in the bubble's picture, as a fraction from the top. */
const dotAt = 288 / 300;

const looks = {
  normal: { name: '#222222', drop: 12, shadow: 'rgba(0, 0, 0, 0.16)', dot: '#fff', locator: '#488aff' },
  chosen: { name: '#fff', drop: 24, shadow: 'rgba(72,138,255,0.30)', dot: '#488aff', locator: '#fff' },
};

/** A speech bubble with the name of a city and a second text, as a data URL. */
export function bubblePicture({ cityName = '', name = '' }: MapRecord, look: keyof typeof looks): string {
  const [width, height, corner] = [312, 232, 16];
  const colours = looks[look];
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = 300;
  const context = canvas.getContext('2d')!;

  const gradient = context.createLinearGradient(0, 0, width, 128);
  gradient.addColorStop(0, '#488AFF');
  gradient.addColorStop(1, '#7EBEFF');
  context.beginPath();
  context.moveTo(corner, 0);
  context.arcTo(width, 0, width, height, corner);
  context.arcTo(width, height, 0, height, corner);
  context.lineTo(172, height);
  context.lineTo(156, height + 16);
  context.lineTo(140, height);
  context.arcTo(0, height, 0, 0, corner);
  context.arcTo(0, 0, width, 0, corner);
  context.closePath();
  context.save();
  context.fillStyle = look === 'chosen' ? gradient : '#fff';
  context.shadowOffsetY = colours.drop;
  context.shadowBlur = 40;
  context.shadowColor = colours.shadow;
  context.fill();
  context.restore();

  const disc = (x: number, y: number, radius: number, fill: string) => {
    context.beginPath();
    context.arc(x, y, radius, 0, 2 * Math.PI);
    context.fillStyle = fill;
    context.fill();
  };
  context.beginPath();
  context.moveTo(48, 96);
  context.lineTo(32, 64);
  context.arc(48, 64, 16, Math.PI, 2 * Math.PI);
  context.closePath();
  context.fillStyle = colours.locator;
  context.fill();
  disc(48, 64, 6, colours.dot);
  disc(156, 288, 12, '#C9E2FD');
  context.strokeStyle = '#1B7AE2';
  context.stroke();

  // The last argument of `fillText` limits the width, so long names are compressed.
  context.font = '56px sans-serif';
  context.fillStyle = colours.locator;
  context.fillText(cityName, 96, 87, width - 96 - corner);
  context.fillStyle = colours.name;
  context.fillText(name, 32, 170, width - 2 * corner - corner);
  return canvas.toDataURL();
}
