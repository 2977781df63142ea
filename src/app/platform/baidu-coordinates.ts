import { settings } from '@settings';
import { type Coordinates } from './baidu-maps';

interface Conversion {
  /** 0 for success. */
  status: number;
  result: { x: number; y: number }[];
}

/** The most positions that the service accepts in one request. */
const mostAtOnce = 100;
const conversionTimeout = 5000;

/**
 * Converts satellite positions (WGS-84) to the coordinates of the map service. Rejects if one of them can't be
 * converted.
 */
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

/** The reply is a script that calls a function (JSONP), because the service doesn't allow requests from other sites. */
function jsonp<Reply>(address: string): Promise<Reply> {
  const callback = `baiduConverted${++calls}`;
  const script = document.createElement('script');
  return new Promise((resolve, reject) => {
    const fail = () => reject(new Error('坐标转换没有应答'));
    const timer = setTimeout(fail, conversionTimeout);
    Reflect.set(window, callback, resolve);
    // If the script has called the function, the promise is already resolved, and `fail()` does nothing.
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
