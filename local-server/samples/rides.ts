/*
 * Parses a small text table into ride records, one for each line. The status of a ride decides
 * what else it gets: a driver and a price, a cancellation, or neither. Times are counted back from
 * today, so the rides stay recent, and people, places and prices are looked up in the same data
 * and rules that other code imports.
 */
import { formatDate, HOME_ZONE } from '@shared/dates';
import { type RidePlace } from '../../src/car/core/car-order';
import { EAgent, EBusinessCarType, ECarOrderStatus, EOrderType } from '../../src/car/core/car.enums';
import { samplesOf, type Stored } from '../core/database';
import { chinaTime, sampleId } from '../core/samples';
import { landmarks } from '../maps/places';
import { driverFor, fareOf, pricesOf } from '../rules/rides/fleet';
import { positionOf } from '../rules/rides/spots';
import { type Ride, rides } from '../tables/rides';
import { codeOf } from '../world/cities';
import { people, yunling } from './people';

/*
 * The rides of 林晓舟: days ago, hour, start, end, provider, type of car, status. Then "3:…" for stars and a comment,
 * "for:…" for a guest who rode in her place, "by:…" for a colleague who ordered for her. All her own rides have ended,
 * so she can order a car.
 */
const lines = `
1 18 杭州东站 西湖 DIDI ORDINARY_EXPRESS FINISH
1 14 萧山国际机场 西湖 SHENZHOU BUSINESS WAIT_PAY for:王建国
2 20 陆家嘴 上海虹桥站 CAOCAO ENJOY_EXPRESS FINISH 5:司机很准时，车内干净整洁
2 19 陆家嘴 上海虹桥站 DIDI ORDINARY_EXPRESS DRIVER_CANCEL
2 9 上海虹桥站 人民广场 DIDI COMFORT FINISH by:周明轩
5 17 国贸中心 首都国际机场 SHENZHOU COMFORT FINISH 4:路上有点堵，服务不错
5 16 国贸中心 首都国际机场 YIDAO ORDINARY_EXPRESS TIMEOUT
6 8 北京南站 国贸中心 DIDI ORDINARY_EXPRESS FINISH
6 7 北京南站 天安门 CAOCAO ORDINARY_EXPRESS PASSENGER_CANCEL
9 21 深圳北站 市民中心 DIDI ENJOY_EXPRESS CANCEL
9 15 市民中心 宝安国际机场 SHENZHOU DELUXE FINISH for:李文博
12 10 西湖 杭州东站 CAOCAO ORDINARY_EXPRESS PAY_FAILD
12 9 西湖 杭州东站 DIDI ORDINARY_EXPRESS INVALID
15 19 广州塔 白云国际机场 DIDI COMFORT FINISH 5:提前到达，还帮忙搬了行李
16 11 广州南站 广州塔 CAOCAO ORDINARY_EXPRESS FINISH
20 18 天府广场 成都东站 DIDI ORDINARY_EXPRESS FINISH 3:绕了一点路
21 9 成都东站 天府广场 DIDI BUSINESS FINISH by:周明轩
27 16 黄鹤楼 武汉站 CAOCAO COMFORT FINISH
28 10 武汉站 黄鹤楼 DIDI ORDINARY_EXPRESS FINISH 5:很好
34 7 西湖 萧山国际机场 SHENZHOU COMFORT FINISH
41 20 浦东国际机场 陆家嘴 DIDI ENJOY_EXPRESS FINISH
48 13 解放碑 重庆北站 CAOCAO ORDINARY_EXPRESS FINISH 4:师傅熟悉路况
55 9 天津站 天津之眼 DIDI ORDINARY_EXPRESS FINISH`;

/**
 * Rides in the other states of the table, such as TIMEOUT, get no driver, finish time or
 * cancellation, and their price stays 0.
 */
const { FINISH, WAIT_PAY, CANCEL, DRIVER_CANCEL, PASSENGER_CANCEL } = ECarOrderStatus;

/**
 * Who cancelled and why. A status that is missing here doesn't count as cancelled.
 */
const cancellations: Partial<Record<number, { person: string; reason: string }>> = {
  [DRIVER_CANCEL]: { person: '司机', reason: '车辆故障，无法继续服务' },
  [CANCEL]: { person: '客服', reason: '司机长时间未能联系到乘客' },
  [PASSENGER_CANCEL]: { person: '乘客', reason: '行程有变' },
};

const sampleRides = () => lines.trim().split('\n').map(sampleRide);

/**
 * `at` is the line's position. It makes the id, the order number and the minutes differ between
 * rides.
 */
function sampleRide(line: string, at: number): Ride & Partial<Stored> {
  // Fields are separated by single spaces, so a comment on a ride can't contain one. The
  // full-width comma is fine.
  const [days, hour, start, end, agent, type, state, note = ''] = line.split(' ');
  // Without a note, `mark` is an empty string and `words` is undefined.
  const [mark, words] = note.split(':');
  // Shifts the full hour by 0 to 24 minutes, so that the rides don't all start on the hour. The
  // second line has 1 × 17 % 25 = 17, so it was ordered at 14:17 and finished 35 minutes later, at
  // 14:52.
  const later = (minutes: number) =>
    new Date(chinaTime(-days, +hour).getTime() + (((at * 17) % 25) + minutes) * 60_000);
  // Both names have to be titles of landmarks, or the lookup throws.
  const [from, to] = [start, end].map(placeNamed);
  const route = {
    ...{ from, to, carType: EBusinessCarType[type as EBusinessCarType] },
    agents: [EAgent[agent as EAgent]],
  };
  const traveller = people.find(({ name }) => name === '林晓舟')!;
  // With "for:", the order stays hers and the guest is the passenger. With "by:", the order
  // belongs to the colleague and she is the passenger. Both count as ordering for somebody else.
  // The number after the time runs from 1000 in steps of 379, so the 23 lines end at 9338, still
  // with four digits.
  const ride: Ride = {
    ...route,
    staffId: sampleId('staff', yunling, mark === 'by' ? words : traveller.name),
    companyId: sampleId('company', yunling),
    orderNo: `${formatDate(later(0), 'YYYYMMDDHHmm', HOME_ZONE)}${1000 + at * 379}`,
    status: ECarOrderStatus[state as keyof typeof ECarOrderStatus],
    since: 0,
    orderType: EOrderType.NOW,
    cityId: codeOf(landmarks.find(({ title }) => title === start)!.city),
    orderLocation: { longitude: from.longitude, latitude: from.latitude },
    passengers: [
      mark === 'for' ? { name: words, phone: '17000001234' } : { name: traveller.name, phone: traveller.mobile },
    ],
    isInsteadCall: mark === 'for' || mark === 'by',
    isInsured: false,
    deviceUuid: `S${later(0).getTime()}${at}`,
    estimatePrice: pricesOf(route)[0],
    price: 0,
    createTime: later(0),
  };
  // A ride that waits for payment is over too, so it has a price and a finish time.
  const hasEnded = ride.status === FINISH || ride.status === WAIT_PAY;
  const cancellation = cancellations[ride.status];
  // Built in a second step, because the driver and the fare are worked out from the ride itself.
  // Spreading `false` or `undefined` adds nothing, so absent parts leave no keys behind. "for" and
  // "by" turn into NaN and an empty mark into 0, so only stars pass the test for an appraisal.
  return {
    ...ride,
    id: sampleId('ride', at),
    ...((hasEnded || cancellation) && { driver: driverFor(ride), striveTime: later(1) }),
    ...(hasEnded && { price: fareOf(ride), finishTime: later(35) }),
    ...(cancellation && { cancellation: { ...cancellation, time: later(3) } }),
    ...(Number(mark) > 0 && { appraisal: { score: Number(mark), comment: words } }),
  };
}

/**
 * The full address is the landmark's own address followed by its name.
 */
function placeNamed(name: string): RidePlace {
  const { address, point } = landmarks.find(({ title }) => title === name)!;
  return { displayName: name, address: address + name, ...positionOf(point) };
}

export const rideSamples = samplesOf(rides, sampleRides);
