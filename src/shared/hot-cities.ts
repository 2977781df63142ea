/**
 * Turns two compact texts into ordered lists of cities, each with a name and an id.
 */
interface HotCity {
  name: string;
  id: string;
}

/**
 * Spaces separate cities and a colon separates the parts: "北京:2038349" gives the name 北京 and the
 * id '2038349', still a text.
 */
const list = (cities: string): HotCity[] =>
  cities.split(' ').map((city) => {
    const [name, id] = city.split(':');
    return { name, id };
  });

/** The most frequent destinations, in the order of the city pickers. */
export const hotCities = {
  domestic: list(
    '北京:2038349 上海:1796231 深圳:1795563 广州:1809857 天津:1792943 ' +
      '成都:1815285 杭州:1808925 大连:1814068 武汉:1791243 重庆:1814905',
  ),
  abroad: list(
    '吉隆坡:1735161 新加坡:1880252 曼谷:1609348 悉尼:2147714 台北:800000902 ' +
      '澳门:800000922 香港:800000921 东京:1850147 巴黎:2968815 马尼拉:5777855',
  ),
};
