import { cityOf } from '../cities';

interface Stations {
  /** The stations of fast trains, the busiest first. */
  fast: string[];
  /** The station of trains that aren't fast. */
  slow: string;
}

/**
 * Each line: a city and its stations for fast trains. After a slash: the station for other trains, if it has another
 * name than the city.
 */
const lines = `
北京 北京南 北京西 北京丰台
上海 上海虹桥 上海 /上海南
天津 天津南 天津西
重庆 重庆北 重庆西 沙坪坝 /重庆西
广州 广州南 广州东 /广州白云
深圳 深圳北 福田 /深圳东
杭州 杭州东 杭州西 杭州南
南京 南京南 南京
苏州 苏州北 苏州 苏州园区
成都 成都东 成都南 /成都西
武汉 武汉 汉口 /武昌
西安 西安北
长沙 长沙南
青岛 青岛北 青岛
厦门 厦门北 厦门
宁波 宁波
郑州 郑州东 郑州
济南 济南西 济南东
合肥 合肥南 合肥
福州 福州南 福州
昆明 昆明南 昆明
沈阳 沈阳北 沈阳南
哈尔滨 哈尔滨西 哈尔滨
大连 大连北
无锡 无锡东 无锡
常州 常州北 常州
徐州 徐州东
昆山 昆山南
嘉兴 嘉兴南
绍兴 绍兴北
温州 温州南
东莞 虎门 东莞南 /东莞东
南昌 南昌西 南昌东
贵阳 贵阳北 贵阳东
南宁 南宁东
桂林 桂林北 桂林西
太原 太原南
兰州 兰州西
长春 长春西
洛阳 洛阳龙门
宜昌 宜昌东 /宜昌东
襄阳 襄阳东
黄山 黄山北
海口 海口东
呼和浩特 呼和浩特东`;

const byCity = new Map(
  lines
    .trim()
    .split('\n')
    .map((line): [string, Stations] => {
      const [names, slow] = line.split(' /');
      const [city, ...fast] = names.split(' ');
      return [city, { fast, slow: slow ?? city }];
    }),
);

/** A town that isn't listed has one station with the town's name. */
export function stationsOf(placeId: string): Stations {
  const { name } = cityOf(placeId);
  return byCity.get(name) ?? { fast: [name], slow: name };
}

export const isJunction = (placeId: string): boolean => byCity.has(cityOf(placeId).name);
