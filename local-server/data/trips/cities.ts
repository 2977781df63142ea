/** A city that trips go to, as budgets name it. */
export interface City {
  /** The place's code. */
  id: string;
  name: string;
  isAbroad: boolean;
}

export interface Site extends City {
  latitude: number;
  longitude: number;
  /** What a night may cost, in yuan. */
  night: number;
}

/**
 * One site per line: code, name, latitude, longitude, night price and, outside the country, a
 * sixth word. Fields are split at single spaces, so a name must not contain one and a doubled
 * space would shift the rest. Without the sixth word `abroad` is undefined and the site counts as
 * domestic.
 */
export const sites: Site[] = `
2038349 北京 39.91 116.40 650
1796231 上海 31.22 121.46 650
1795563 深圳 22.55 114.07 600
1809857 广州 23.12 113.25 550
1792943 天津 39.14 117.18 420
1815285 成都 30.67 104.07 450
1808925 杭州 30.29 120.16 500
1814068 大连 38.91 121.60 400
1791243 武汉 30.58 114.27 420
1814905 重庆 29.56 106.55 420
1799962 南京 32.06 118.79 450
1886760 苏州 31.30 120.59 430
1790630 西安 34.26 108.94 420
1815577 长沙 28.20 112.97 400
1797929 青岛 36.07 120.38 430
1790645 厦门 24.48 118.09 460
1799397 宁波 29.87 121.55 400
1784658 郑州 34.75 113.65 380
1805753 济南 36.67 117.00 380
1808722 合肥 31.86 117.28 370
1810821 福州 26.06 119.31 380
1804651 昆明 25.04 102.72 380
2034937 沈阳 41.79 123.43 370
2037013 哈尔滨 45.75 126.65 370
1880252 新加坡 1.29 103.85 1100 abroad
1850147 东京 35.69 139.69 1000 abroad`
  .trim()
  .split('\n')
  .map((line) => line.split(' '))
  .map(([id, name, latitude, longitude, night, abroad]) => ({
    id,
    name,
    latitude: Number(latitude),
    longitude: Number(longitude),
    night: Number(night),
    isAbroad: !!abroad,
  }));

export const domesticCities = sites.filter(({ isAbroad }) => !isAbroad);

const siteOf = (code: string) => sites.find(({ id }) => id === code);

/**
 * The name must be one of the sites; an unknown one throws here.
 */
export const codeOf = (name: string): string => sites.find((site) => site.name === name)!.id;

/**
 * An unknown code keeps its id but gets an empty name and counts as domestic. Coordinates and
 * night price are left out, so they don't end up in budget items.
 */
export function cityOf(code: string): City {
  const { id, name, isAbroad } = siteOf(code) ?? { id: code, name: '', isAbroad: false };
  return { id, name, isAbroad };
}

export const nightPrice = (code: string): number => siteOf(code)?.night ?? 400;

/** As the crow flies; a long way where one of the places is unknown. */
export function kilometres(from: string, to: string): number {
  const [a, b] = [siteOf(from), siteOf(to)];
  // In a budget, 1500 lies above the 900 from which flights are considered and below the 2500 that
  // domestic trains reach, so such a domestic route still gets a price.
  if (!a || !b) return 1500;
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const [latitude, longitude] = [radians(b.latitude - a.latitude), radians(b.longitude - a.longitude)];
  // Haversine formula; the 12742 below is the Earth's diameter in kilometres.
  const square =
    Math.sin(latitude / 2) ** 2 +
    Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude)) * Math.sin(longitude / 2) ** 2;
  return 12742 * Math.asin(Math.sqrt(square));
}
