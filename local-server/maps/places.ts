/*
 * Supplies places and addresses from two sources: a fixed list of landmarks, and made-up places
 * computed from the cells of the street grid. Made-up places aren't stored; the same cell gives
 * the same place, so the drawn map and the searches agree. A spot is flattened and unbent to find
 * its cell, and a cell's position is bent back into a spot. Lookups gather candidates from both
 * sources, sort them by distance and keep at most ten.
 */
import { sites } from '../world/cities';
import { bend, chance, flatten, pick, spotAt, streetAt, streetBefore, streetName, unbend, type Spot } from './terrain';

export interface Place {
  title: string;
  address: string;
  city: string;
  point: Spot;
}

/** Real places. All other places on the map are made up. */
export const landmarks = `
北京 天安门 39.9087 116.3975|北京南站 39.8652 116.3786|首都国际机场 40.0799 116.6031|国贸中心 39.9095 116.4605
上海 人民广场 31.2322 121.4752|上海虹桥站 31.1940 121.3206|浦东国际机场 31.1443 121.8083|陆家嘴 31.2397 121.4998
深圳 市民中心 22.5431 114.0579|深圳北站 22.6097 114.0292|宝安国际机场 22.6329 113.8145
广州 广州塔 23.1065 113.3245|广州南站 22.9885 113.2692|白云国际机场 23.3924 113.2988
天津 天津站 39.1355 117.2100|天津之眼 39.1536 117.1793
成都 天府广场 30.6574 104.0657|成都东站 30.6295 104.1411
杭州 西湖 30.2420 120.1480|杭州东站 30.2906 120.2130|萧山国际机场 30.2369 120.4326
大连 大连站 38.9213 121.6280|星海广场 38.8776 121.5850
武汉 黄鹤楼 30.5446 114.3020|武汉站 30.6070 114.4240
重庆 解放碑 29.5570 106.5770|重庆北站 29.6060 106.5510
新加坡 滨海湾 1.2834 103.8607|樟宜机场 1.3644 103.9915
东京 东京站 35.6812 139.7671|新宿站 35.6896 139.7006`
  .trim()
  .split('\n')
  .flatMap((line) => {
    // Splits only at the first space, because the rest of the line has spaces inside each place.
    const [city, places] = [line.slice(0, line.indexOf(' ')), line.slice(line.indexOf(' ') + 1)];
    return places.split('|').map((place): Place => {
      const [title, lat, lng] = place.split(' ');
      return { title, address: `${city}市`, city, point: { lat: Number(lat), lng: Number(lng) } };
    });
  });

const fronts =
  '华星 金桥 云栖 锦绣 望湖 长安 东方 明珠 海悦 瑞丰 中远 恒泰 星河 绿洲 悦来 君临 凯旋 汇通 天成 新都'.split(' ');
const kinds = '大厦 酒店 广场 花园 国际酒店 商务酒店 购物中心 写字楼 公寓 医院 小学 地铁站 咖啡馆 体育馆 图书馆'.split(
  ' ',
);

/** The made-up place in one cell of the street grid. A cell is two blocks wide. */
export function placeOf(column: number, row: number): Place {
  // Column 3 spans streets 6 to 8, and its place lies halfway between 6 and 7, so inside a block.
  const middle = (axis: 'x' | 'y', at: number) => (streetAt(axis, 4, at * 2) + streetAt(axis, 4, at * 2 + 1)) / 2;
  const point = spotAt(bend({ x: middle('x', column), y: middle('y', row) }));
  const city = cityNear(point);
  // Four steps of rank 4 make one of rank 3. Row 5 starts at street 10, so it belongs to street 2
  // of rank 3.
  const street = streetName(3, Math.floor(row / 2));
  return {
    title: pick(fronts, 4, column, row) + pick(kinds, 5, column, row),
    address: `${city && `${city}市`}${street}${1 + Math.floor(chance(6, column, row) * 400)}号`,
    city,
    point,
  };
}

/** The made-up places in a spot's cell of the street grid, and in `parts` cells on each side of it. */
export function* placesWithin(spot: Spot, parts: number): Generator<Place> {
  const grid = unbend(flatten(spot));
  // Rounding down also works for negative numbers: streets -2 and -1 both belong to cell -1.
  const [column, row] = (['x', 'y'] as const).map((axis) => Math.floor(streetBefore(axis, 4, grid[axis]) / 2));
  // The number of cells grows with the square: 2 parts give 25 places, 15 give 961.
  for (let i = -parts; i <= parts; i++) {
    for (let j = -parts; j <= parts; j++) yield placeOf(column + i, row + j);
  }
}

export function placesAround(spot: Spot): Place[] {
  const known = landmarks.filter(({ point }) => distance(point, spot) < 1000);
  return nearestFirst([...known, ...placesWithin(spot, 2)], spot).slice(0, 10);
}

/** If the keyword contains a city's name, searches in that city, otherwise near `spot`. */
export function searchPlaces(keyword: string, spot: Spot): Place[] {
  const city = sites.find(({ name }) => keyword.includes(name));
  // 杭州酒店 becomes 酒店, which is then looked for around 杭州.
  const wanted = keyword.replace(city?.name ?? '', '').trim();
  if (!wanted && !city) return [];

  const near = city ? { lat: city.latitude, lng: city.longitude } : spot;
  const matches = ({ title, address }: Place) => `${title} ${address}`.includes(wanted);
  const known = landmarks.filter((place) => matches(place) && (!city || place.city === city.name));
  // A city's name alone leaves no word to filter by, so only the city's landmarks are returned.
  const others = wanted ? [...placesWithin(near, 15)].filter(matches) : [];
  // Landmarks come before made-up places, even if they are further away.
  return [...nearestFirst(known, near), ...nearestFirst(others, near)].slice(0, 10);
}

/** `city` is empty if no sample city is near. */
export function addressAt(spot: Spot): { city: string; street: string; streetNumber: string } {
  const grid = unbend(flatten(spot));
  const street = streetName(3, streetBefore('y', 3, grid.y));
  // Numbers change every 20 metres along the grid and start again after 400: an x of 1000 gives
  // 51号.
  return { city: cityNear(spot), street, streetNumber: `${1 + (Math.abs(Math.round(grid.x / 20)) % 400)}号` };
}

function cityNear(spot: Spot): string {
  const reach = 80_000;
  // Takes the first sample city in the list within reach, which needn't be the nearest.
  return sites.find(({ latitude, longitude }) => distance({ lat: latitude, lng: longitude }, spot) < reach)?.name ?? '';
}

/**
 * Sorts the given array itself, so pass a fresh one and never `landmarks`.
 */
const nearestFirst = (places: Place[], spot: Spot) =>
  places.sort((a, b) => distance(a.point, spot) - distance(b.point, spot));

function distance(a: Spot, b: Spot): number {
  const [from, to] = [flatten(a), flatten(b)];
  return Math.hypot(from.x - to.x, from.y - to.y);
}
