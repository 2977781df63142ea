import { placeOf, searchPlaces } from './places';

/** What a budget stores about a city. */
export interface City {
  id: string;
  name: string;
  isAbroad: boolean;
}

interface Site extends City {
  latitude: number;
  longitude: number;
  /** The usual budget for a hotel night, in yuan. */
  night: number;
}

/** The cities that sample trips go to, with the budget for a hotel night. */
export const sites: Site[] = `
北京:650 上海:650 深圳:600 广州:550 天津:420 成都:450 杭州:500 大连:400 武汉:420
重庆:420 南京:450 苏州:430 西安:420 长沙:400 青岛:430 厦门:460 宁波:400 郑州:380
济南:380 合肥:370 福州:380 昆明:380 沈阳:370 哈尔滨:370 新加坡:1100 东京:1000`
  .trim()
  .split(/\s+/)
  .map((site) => {
    const [city, night] = site.split(':');
    const { id, name, isAbroad, latitude, longitude } = searchPlaces(city)[0];
    return { id, name, isAbroad, latitude: latitude!, longitude: longitude!, night: Number(night) };
  });

export const domesticCities = sites.filter(({ isAbroad }) => !isAbroad);

export const codeOf = (name: string): string => sites.find((site) => site.name === name)!.id;

export function cityOf(code: string): City {
  const { id, name, isAbroad } = placeOf(code) ?? { id: code, name: '', isAbroad: false };
  return { id, name, isAbroad };
}

export const nightPrice = (code: string): number => sites.find(({ id }) => id === code)?.night ?? 400;

/** The straight distance. 1500 if one of the places has no position. */
export function kilometres(from: string, to: string): number {
  const [a, b] = [from, to].map(placeOf);
  if (!a?.latitude || !b?.latitude) return 1500;
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const [latitude, longitude] = [radians(b.latitude - a.latitude), radians(b.longitude! - a.longitude!)];
  const square =
    Math.sin(latitude / 2) ** 2 +
    Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude)) * Math.sin(longitude / 2) ** 2;
  return 12742 * Math.asin(Math.sqrt(square));
}
