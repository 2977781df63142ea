import { chance, flatten, pick, type Spot, streetBefore, streetName, unbend } from '../../maps/terrain';
import { metresBetween } from '../../maps/ways';
import { nightPrice } from '../cities';
import { type Area, moved, type Town, townOf } from './areas';

/** Hotels aren't stored, but calculated from their city's id, always with the same result. */
export interface Hotel {
  /** The city's id, a hyphen and the hotel's number. */
  id: string;
  town: Town;
  /** The number from which the hotel's details are calculated. */
  seed: number;
  name: string;
  /** Empty if the hotel belongs to no chain. */
  brand: string;
  star: number;
  /** 0 if nobody has rated the hotel. */
  rating: number;
  /** In the map's own coordinates, see `maps/coordinates.ts`. */
  spot: Spot;
  address: string;
  district: Area;
  zone?: Area;
  /** The price of the hotel's simplest room on a usual night, in yuan. */
  price: number;
}

/** By stars. `kinds` are for hotels that belong to no chain. `price` is a multiple of the city's usual budget. */
const classes: Record<number, { brands: string[]; kinds: string[]; price: number }> = {
  2: { brands: ['逸居', '简宿', '晨帆', '橙舍'], kinds: ['快捷酒店', '宾馆', '旅店'], price: 0.42 },
  3: { brands: ['云栖', '和悦', '朗庭', '青禾'], kinds: ['商务酒店', '精品酒店', '酒店'], price: 0.72 },
  4: { brands: ['澜庭', '君澄'], kinds: ['大酒店', '花园酒店', '国际酒店'], price: 1.15 },
  5: { brands: ['瑞澜', '御帆'], kinds: ['国际大酒店', '豪华精选酒店'], price: 2.1 },
};

export const hotelBrands = Object.values(classes).flatMap(({ brands }) => brands);

const fronts = '华星 金桥 锦绣 望湖 明珠 海悦 瑞丰 恒泰 星河 绿洲 悦来 汇通 天成 新都 梧桐 南屏 丹桂 北辰'.split(' ');
const stars = [2, 2, 2, 3, 3, 3, 3, 4, 4, 5];
const hotelsACity = 300;

const catalogues = new Map<string, Hotel[]>();

/** In the order in which the booking service recommends hotels. */
export function hotelsOf(town: Town): Hotel[] {
  if (!catalogues.has(town.id)) {
    const names = new Map<string, number>();
    const hotels = Array.from({ length: hotelsACity }, (_, at) => makeHotel(town, at));
    for (const hotel of hotels) {
      const count = (names.get(hotel.name) ?? 0) + 1;
      names.set(hotel.name, count);
      if (count > 1) hotel.name = hotel.name.replace(/店）$/, `${count}店）`);
    }
    catalogues.set(town.id, hotels);
  }
  return catalogues.get(town.id)!;
}

export function hotelOf(id: string): Hotel | undefined {
  const town = townOf(id.split('-')[0]);
  return town && hotelsOf(town).find((hotel) => hotel.id === id);
}

function makeHotel(town: Town, at: number): Hotel {
  const seed = Math.floor(chance(Number(town.id), at) * 2 ** 31);
  // One hotel in four is near the centre. The others are near a random area of the city.
  const near = at % 4 ? town.areas[Math.floor(chance(seed, 1) * town.areas.length)].spot : town.spot;
  const [reach, angle] = [200 + 2300 * chance(seed, 2), 2 * Math.PI * chance(seed, 3)];
  const spot = moved(near, reach * Math.cos(angle), reach * Math.sin(angle));
  const street = streetName(3, streetBefore('y', 3, unbend(flatten(spot)).y));

  const star = pick(stars, seed, 4);
  const { brands, kinds, price } = classes[star];
  const brand = chance(seed, 5) < 0.55 ? pick(brands, seed, 6) : '';
  const house = brand ? `${brand}酒店` : `${town.name}${pick(fronts, seed, 6)}${pick(kinds, seed, 7)}`;
  const [district, zone] = [nearest(town, 'district', spot), nearest(town, 'zone', spot)];
  return {
    ...{ id: `${town.id}-${at + 1}`, town, seed, brand, star, spot, district },
    name: `${house}（${brand && town.name}${street}店）`,
    rating: at % 23 === 11 ? 0 : Math.round(32 + star + chance(seed, 8) * 13) / 10,
    address: `${district.name}${street}${1 + Math.floor(chance(seed, 9) * 400)}号`,
    zone: metresBetween(zone.spot, spot) < 3500 ? zone : undefined,
    price: Math.round(nightPrice(town.id) * price * (0.75 + chance(seed, 10) / 2)),
  };
}

function nearest({ areas }: Town, kind: Area['kind'], spot: Spot): Area {
  const away = (area: Area) => metresBetween(area.spot, spot);
  return areas.filter((area) => area.kind === kind).reduce((a, b) => (away(b) < away(a) ? b : a));
}
