import { settings } from '@settings';
import { type Coordinates } from './baidu-maps';

interface Conversion {
  /** 0 for success. */
  status: number;
  result: { x: number; y: number }[];
}

/** The service takes no more in one request. */
const mostAtOnce = 100;
const patience = 5000;

/** Satellite positions (WGS-84) in the map service's own coordinates, in the same order. All are converted, or it fails. */
export async function toBaiduCoordinates(positions: readonly Coordinates[]): Promise<Coordinates[]> {
  const batches = Array.from({ length: Math.ceil(positions.length / mostAtOnce) }, (_, at) =>
    positions.slice(at * mostAtOnce, (at + 1) * mostAtOnce),
  );
  return (await Promise.all(batches.map(convert))).flat();
}

async function convert(positions: Coordinates[]): Promise<Coordinates[]> {
  const { conversion, key } = settings.baiduMaps;
  const coords = positions.map(({ lng, lat }) => `${Number(lng)},${Number(lat)}`).join(';');
  const { status, result } = await jsonp<Conversion>(`${conversion}?coords=${coords}&from=1&to=5&ak=${key}`);
  if (status !== 0 || result.length !== positions.length) throw new Error(`坐标转换失败 (${status})`);
  return result.map(({ x, y }) => ({ lng: x, lat: y }));
}

let calls = 0;

/** The service lets no other site read its replies, except as a script that calls back. */
function jsonp<Reply>(address: string): Promise<Reply> {
  const callback = `baiduConverted${++calls}`;
  const script = document.createElement('script');
  return new Promise((resolve, reject) => {
    const fail = () => reject(new Error('坐标转换没有应答'));
    const timer = setTimeout(fail, patience);
    Reflect.set(window, callback, resolve);
    // The script has run by now: if it called back, failing changes nothing.
    const end = () => {
      clearTimeout(timer);
      Reflect.deleteProperty(window, callback);
      script.remove();
      fail();
    };
    script.addEventListener('load', end);
    script.addEventListener('error', end);
    script.src = `${address}&callback=${callback}`;
    document.head.append(script);
  });
}
