/*
 * Prices rides and makes up their drivers from a ride's ends, car type and order number, and
 * stores nothing. The estimates and the final fare share one price formula. The fare builds on the
 * first listed agent's price, so the order of a ride's agents matters: `withDriverAndFare` in
 * `course.ts` puts agents with drivers first before it asks for a fare. Drivers and fares take
 * their variation from the order number.
 */
import { type Driver, type Position } from '../../../src/car/core/car-order';
import { EAgent, EBusinessCarType } from '../../../src/car/core/car.enums';
import { chance, pick } from '../../maps/terrain';
import { lengthOf, wayBetween } from '../../maps/ways';
import { type Ride } from '../../tables/rides';
import { placeOf, placesAbove } from '../../world/places';
import { spotOf } from './spots';

const { DIDI, CAOCAO, SHENZHOU, YIDAO } = EAgent;

/** `base` is the basic price and `rate` the price per kilometre, in yuan. */
const carTypes: Record<EBusinessCarType, { base: number; rate: number; agents: EAgent[]; cars: string[] }> = {
  ORDINARY_EXPRESS: { base: 10, rate: 2.2, agents: [DIDI, CAOCAO, YIDAO], cars: ['紧凑型轿车', '新能源轿车'] },
  ENJOY_EXPRESS: { base: 13, rate: 2.6, agents: [DIDI, CAOCAO], cars: ['新能源轿车', '中型轿车'] },
  COMFORT: { base: 18, rate: 3.4, agents: [DIDI, SHENZHOU, CAOCAO, YIDAO], cars: ['中型轿车', '中大型轿车'] },
  BUSINESS: { base: 26, rate: 4.6, agents: [DIDI, SHENZHOU], cars: ['七座商务车'] },
  DELUXE: { base: 45, rate: 7, agents: [SHENZHOU], cars: ['行政级轿车'] },
};

/**
 * Factors on the whole price, basic price included.
 */
const priceLevels: Record<EAgent, number> = { DIDI: 1, CAOCAO: 0.94, SHENZHOU: 1.08, YIDAO: 0.9 };

/** One provider never finds a driver, so developers can try a long wait. */
export const hasDrivers = (agent: EAgent) => agent !== YIDAO;

/**
 * Rounds to 0.1 yuan, so 30.08 becomes 30.1.
 */
const tenths = (yuan: number) => Math.round(yuan * 10) / 10;

export function offersFor(from: Position, to: Position) {
  // `lengthOf` is divided by 1000 because the rates are per kilometre.
  const kilometres = lengthOf(wayBetween(spotOf(from), spotOf(to))) / 1000;
  return Object.values(EBusinessCarType).map((type, row) => {
    const { base, rate, agents } = carTypes[type];
    const agentList = agents.map((agent, column) => {
      // Row and column give each offer its own number. The start is rounded to thousandths of a
      // degree, so starts that round alike get the same numbers. The destination has no influence
      // here.
      const luck = chance(row, column, Math.round(from.latitude * 1000), Math.round(from.longitude * 1000));
      // With a `luck` of 0.5, the distance is 1050 and the duration 4.2, rounded up to 5. An agent
      // without drivers gets 0 for both.
      const minDistance = hasDrivers(agent) ? 10 * Math.round(30 + 150 * luck) : 0;
      // For 10 km by `ORDINARY_EXPRESS`, `CAOCAO` costs (10 + 2.2 * 10) * 0.94 = 30.08, so 30.1
      // yuan.
      const price = tenths((base + rate * kilometres) * priceLevels[agent]);
      return { agent, price, minDistance, minDuration: Math.ceil(minDistance / 250) };
    });
    return { type, agentList };
  });
}

/** Leaves out providers that don't offer this type of car. */
export function pricesOf({ from, to, carType, agents }: Pick<Ride, 'from' | 'to' | 'carType' | 'agents'>): number[] {
  // An unknown car type has no offers, so the result is empty.
  const offers = offersFor(from, to).find(({ type }) => type === carType)?.agentList ?? [];
  // Keeps the order of `agents`. `orderRide` compares the lengths to notice agents that were left
  // out.
  return agents.flatMap((wanted) => offers.find(({ agent }) => agent === wanted)?.price ?? []);
}

/** Like a real fare, differs a little from the provider's estimate. */
export function fareOf(ride: Ride): number {
  // A chance of 0.5 gives the factor 0.99. The ride needs at least one price, or the fare would be
  // NaN.
  return tenths(pricesOf(ride)[0] * (0.93 + 0.12 * chance(seedOf(ride))));
}

/** The first character of a car's number plate, by the first two characters of its province. */
const plates = Object.fromEntries(
  `北京京 上海沪 天津津 重庆渝 广东粤 江苏苏 浙江浙 四川川 湖北鄂 湖南湘 陕西陕 山东鲁 河南豫 安徽皖 福建闽 江西赣 云南云
  贵州贵 广西桂 海南琼 河北冀 山西晋 辽宁辽 吉林吉 黑龙黑 内蒙蒙 甘肃甘 青海青 宁夏宁 新疆新 西藏藏`
    .split(/\s+/)
    .map((entry) => [entry.slice(0, 2), entry[2]]),
);

export function driverFor(ride: Ride): Driver {
  const seed = seedOf(ride);
  // Takes the digits after the decimal point as text, which keeps leading zeros: 0.01234 gives
  // "0123" for four digits.
  const digits = (count: number, salt: number) => `${chance(seed, salt).toFixed(count + 1)}`.slice(2, 2 + count);
  // Looks at the city itself first, then at the places above it. The first one with a known plate
  // wins, and 京 is the fallback.
  const regions = [placeOf(ride.cityId), ...placesAbove(ride.cityId)].map(
    (place) => plates[`${place?.name}`.slice(0, 2)],
  );
  // Each detail has its own number next to the seed, so that they vary independently.
  return {
    driverName: `${pick([...'王李张刘陈杨赵黄吴孙'], seed, 1)}师傅`,
    driverAvatar: '',
    driverLevel: pick([4.7, 4.8, 4.9, 5], seed, 2),
    driverOrderCount: 200 + Number(digits(4, 3)),
    driverPhone: `1700000${digits(4, 4)}`,
    driverCard: `${regions.find(Boolean) ?? '京'}A·D${digits(4, 5)}`,
    driverCarColor: pick(['白', '黑', '银', '深蓝'], seed, 6),
    driverCarType: pick(carTypes[ride.carType].cars, seed, 7),
  };
}

/**
 * `orderRide` ends an order number with hour, minute and four random digits, so "09304711" gives
 * 9304711.
 */
const seedOf = ({ orderNo }: Ride) => Number(orderNo.slice(-8));
