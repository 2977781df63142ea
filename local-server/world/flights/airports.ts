import { kilometres } from '../cities';
import { EPlaceType, type Place, placeOf, placesAbove, searchPlaces } from '../places';

export interface Airport {
  name: string;
  iata: string;
  /** Empty if the airport has only one terminal. */
  terminal: string;
  city: Place;
}

/* Each entry is a city with its airports: "name:terminals:code". Without a code, the airport has the city's code. */
const lines = `
北京 首都机场:T2,T3 大兴机场::PKX | 上海 虹桥机场:T1,T2 浦东机场:T1,T2:PVG | 天津 滨海机场:T2 | 重庆 江北机场:T2,T3
广州 白云机场:T1,T2 | 深圳 宝安机场:T3 | 珠海 金湾机场 | 佛山 沙堤机场 | 惠州 平潭机场 | 汕头 揭阳潮汕机场
韶关 丹霞机场 | 湛江 吴川机场 | 南京 禄口机场:T1,T2 | 无锡 硕放机场:T2 | 常州 奔牛机场 | 南通 兴东机场
扬州 扬州泰州机场 | 盐城 南洋机场 | 徐州 观音机场:T2 | 杭州 萧山机场:T3,T4 | 宁波 栎社机场:T2 | 温州 龙湾机场:T2
义乌 义乌机场 | 台州 路桥机场 | 成都 双流机场:T1,T2 天府机场:T2:TFU | 绵阳 南郊机场 | 宜宾 五粮液机场
武汉 天河机场:T2,T3 | 宜昌 三峡机场 | 襄阳 刘集机场 | 十堰 武当山机场 | 长沙 黄花机场:T1,T2 | 邵阳 武冈机场
张家界 荷花机场 | 西安 咸阳机场:T2,T3 | 延安 南泥湾机场 | 济南 遥墙机场 | 青岛 胶东机场 | 烟台 蓬莱机场
潍坊 南苑机场 | 济宁 大安机场 | 郑州 新郑机场:T2 | 洛阳 北郊机场 | 合肥 新桥机场 | 芜湖 宣州机场 | 黄山 屯溪机场
福州 长乐机场 | 厦门 高崎机场:T3,T4 | 泉州 晋江机场 | 三明 沙县机场 | 南昌 昌北机场:T2 | 九江 庐山机场
上饶 三清山机场 | 昆明 长水机场 | 大理 凤仪机场 | 丽江 三义机场 | 贵阳 龙洞堡机场:T2,T3 | 遵义 新舟机场
南宁 吴圩机场:T2 | 桂林 两江机场:T2 | 海口 美兰机场:T1,T2 | 三亚 凤凰机场:T1 | 石家庄 正定机场:T2
唐山 三女河机场 | 秦皇岛 北戴河机场 | 太原 武宿机场:T2 | 大同 云冈机场 | 沈阳 桃仙机场:T3 | 大连 周水子机场
鞍山 腾鳌机场 | 长春 龙嘉机场:T2 | 松原 查干湖机场 | 哈尔滨 太平机场:T2 | 呼和浩特 白塔机场
鄂尔多斯 伊金霍洛机场 | 兰州 中川机场:T3 | 西宁 曹家堡机场 | 银川 河东机场:T3 | 乌鲁木齐 天山机场
拉萨 贡嘎机场:T3 | 香港 香港机场:T1 | 澳门 澳门机场 | 台北 桃园机场:T1,T2 | 高雄 小港机场
吉隆坡 吉隆坡机场:T1 | 新加坡 樟宜机场:T1,T3 | 曼谷 素万那普机场 | 普吉 普吉机场 | 清迈 清迈机场
悉尼 金斯福德机场:T1 | 墨尔本 墨尔本机场:T2 | 东京 成田机场:T1,T2:NRT 羽田机场:T3:HND | 大阪 关西机场:T1:KIX
首尔 仁川机场:T1:ICN | 釜山 金海机场 | 马尼拉 阿基诺机场:T1 | 雅加达 苏加诺机场:T3 | 河内 内排机场:T2
胡志明市 新山一机场:T2 | 新德里 甘地机场:T3 | 孟买 希瓦吉机场:T2 | 迪拜 迪拜机场:T1 | 伊斯坦布尔 伊斯坦布尔机场
巴黎 戴高乐机场:T1,T2:CDG | 里昂 圣埃克絮佩里机场:T1 | 伦敦 希思罗机场:T2,T4:LHR | 柏林 勃兰登堡机场:T1
法兰克福 法兰克福机场:T1,T2 | 慕尼黑 慕尼黑机场:T2 | 维也纳 维也纳机场:T3 | 莫斯科 谢列梅捷沃机场:C:SVO
纽约 肯尼迪机场:T1,T4:JFK | 洛杉矶 洛杉矶机场:B | 旧金山 旧金山机场:I | 多伦多 皮尔逊机场:T1:YYZ`;

/** For each city, a list with one entry for each terminal. */
const byCity: Airport[][] = lines
  .trim()
  .split(/ \| |\n/)
  .map((line) => {
    const [cityName, ...airports] = line.split(' ');
    const [city] = searchPlaces(cityName);
    return airports.flatMap((airport) => {
      const [name, terminals = '', iata = city.code] = airport.split(':');
      return terminals.split(',').map((terminal) => ({ name, iata, terminal, city }));
    });
  });

/**
 * If the place has no airport, returns the airports of the nearest city. Empty for countries, provinces and unknown
 * ids.
 */
export function airportsNear(placeId: string): Airport[] {
  if (placeOf(placeId)?.latitude === undefined) return [];
  const distance = ([{ city }]: Airport[]) => kilometres(placeId, city.id);
  return (
    byCity.find(([{ city }]) => city.id === placeId) ??
    byCity.reduce((nearest, each) => (distance(each) < distance(nearest) ? each : nearest))
  );
}

export const countryOf = ({ city }: Airport): string => placesAbove(city.id, EPlaceType.COUNTRY)[0].name;

export const inTurn = <T>(list: readonly T[], at: number): T => list[at % list.length];
