import { type BudgetSegment } from '@models/trip/budget-analysis.enums';
import { isAtLimit } from './explained-budget';
import { NumberConversionPipe } from './number-conversion.pipe';
import { layOut } from './range-layout';
import { getRankingDetails } from './ranking-tags';

const train = { type: 1, trafficType: 0, duration: 150 } as BudgetSegment;
const plane = { type: 1, trafficType: 1, duration: 120 } as BudgetSegment;
const hotel = { type: 2 } as BudgetSegment;

it.each<[string, string?]>([
  ['运行时长99 0次经停', '运行时长: 2h 30min'],
  ['0次经停 500', '优先直达'],
  ['时间符合出行条件 1', '满足出发时间、到达时间'],
  ['包含在廉价供应商', '排除廉价航空'],
  ['不包含在廉价供应商'],
  ['不包含在廉价供应商 价格偏好以上', '符合企业差旅政策和价格偏好'],
  [' 距离打分0 '],
  ['距离打分 0', '距离目的地最近'],
  ['用户评分 符合星级标准', '用户好评优先'],
  ['符合星级标准', '符合企业设定的星级标准'],
  ['不在供应商黑名单 0', '已排除黑名单酒店'],
  ['不在供应商黑名单1'],
])('makes a tag of the criterion "%s"', (text, tag = undefined) => {
  const tags = getRankingDetails({ segments: [train], rankingDetails: [text], preferSet: '[]' }, false);
  expect(tags).toEqual(tag ? [tag] : []);
});

it("lists the company's limit and preferences first, and only those for this kind of travel", () => {
  const preferSet = JSON.stringify([
    { name: 'cheapSupplier', options: { cheapSuppliers: [] } },
    { name: 'cheapSupplier', options: { cheapSuppliers: ['9C'] } },
    { name: 'trainDurationPrefer', options: { trainDuration: 90 } },
  ]);
  const tags = (segment: BudgetSegment, rankingDetails: string[], set = preferSet) =>
    getRankingDetails({ segments: [segment], rankingDetails, preferSet: set }, segment === hotel);
  expect(tags(plane, ['运行时长', '包含在廉价供应商'])).toEqual(['排除廉价航空', '运行时长: 2h', '排除廉价航空']);
  expect(tags({ ...train, duration: 45 }, ['运行时长'])).toEqual(['1.5小时优先乘坐火车', '运行时长: 0h 45min']);
  expect(tags(hotel, ['用户评分'])).toEqual(['满足企业住宿限价要求', '用户好评优先']);
  expect(tags(hotel, ['用户评分'], '{')).toEqual([]);
});

it.each([
  [500, { minPriceLimit: 0, maxPriceLimit: '500' }, true],
  ['200', { minPriceLimit: 200 }, true],
  [499, { minPriceLimit: 200, maxPriceLimit: 500 }, false],
  [0, { minPriceLimit: 0, maxPriceLimit: 0 }, false],
  [500, undefined, false],
])('knows whether %s equals a limit of %o', (price, limits, expected) => {
  expect(isAtLimit(price, limits)).toBe(expected);
});

it.each([
  [100, 300, 200, '0%', 'calc(100% - 30px)', 'calc(50% - 30px)'],
  [100, 400, 200, '0%', 'calc(100% - 30px)', 'calc(34% - 30px)'],
  [100, 200, 107, '0%', 'calc(100% - 30px)', 'calc(7% - 30px)'],
  [100, 300, 500, '0%', 'calc(50% - 30px)', 'calc(100% - 30px)'],
  [100, 300, 50, '20%', 'calc(100% - 30px)', 'calc(0% - 20px)'],
  [100, 100, 80, undefined, 'calc(100% - 30px)', 'calc(0% - 20px)'],
  [100, 100, 120, '0%', undefined, 'calc(100% - 30px)'],
  [100, 100, 100, '0%', 'calc(100% - 30px)', 'calc(50% - 30px)'],
])('lays out the range from %i to %i with a budget of %i', (lowest, highest, price, low, high, budget) => {
  expect(layOut(lowest, highest, price)).toEqual({ low, high, budget });
});

it('writes one to six stars as Chinese numerals', () => {
  const numerals = [1, '6', 0, 7, 2.5, null, undefined].map((stars) => new NumberConversionPipe().transform(stars));
  expect(numerals).toEqual(['一', '六', '', '', '', '', '']);
});
