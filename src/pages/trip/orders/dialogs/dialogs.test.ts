/*
 * Checks the plain functions behind the price and flight dialogs, without rendering a component.
 * The price cases flatten all blocks to one text per line, which covers labels, order, amounts and
 * counts, but not the `kind` of a block. The flight cases cover durations, the split at a stopover
 * and missing values.
 */
import { type PriceDetail, priceBlocksOf } from './price-blocks';
import { flightOf, getDueTime, legsOf } from './trip-line';

describe('the parts of a price', () => {
  const priceList = [{ priceName: '票价', money: 99.5, personNum: 2 }];
  const row = '票价￥99.5×2人';
  const hotel = { isHotel: true, diffTime: 2 };

  // A `passengerNum` of 0 falls back to the row's own 2 persons, while 3 replaces it. A `payNum`
  // of 0 is still shown as ￥0, because only a missing amount becomes empty.
  it.each<[PriceDetail, string[]]>([
    [{ sumFee1: 0 }, ['订单总价明细', row, '总计¥199']],
    [{ titleName: '改签', priceName: '补差' }, ['改签', row, '补差¥199']],
    [{ sumFee1: 300, titleName: '改签', priceName: '补差' }, ['退款明细', '退订产品购买额¥300', row, '退款总额¥199']],
    [hotel, ['订单总价明细共2晚', row]],
    [{ ...hotel, roomPrice: 1, payType: 1, titleName: '改签' }, ['订单总价明细共2晚', row, '在线支付总额¥199']],
    [{ ...hotel, roomPrice: 1 }, ['订单总价明细共2晚', row, '到店支付总额¥199']],
    [{ roomPrice: 1 }, [row]],
    [{ priceType: 1, passengerNum: 0, total: undefined }, ['', row, '￥']],
    [
      {
        ...{ priceType: 1, titleName: '改签', passengerNum: 3, realPriceName: '实际', actualCost: 5 },
        ...{ secondTitle: '原单', secondPriceList: priceList, payName: '已付', payNum: 0, totalName: '应付' },
      },
      ['改签', '票价￥99.5×3人', '实际￥5', '原单', '票价￥99.5×3人', '已付￥0', '应付￥199'],
    ],
  ])('are right for %j', (detail, shown) => {
    // The case is spread last so that it can override the defaults, as `total: undefined` does to
    // get a bare "￥".
    const lines = priceBlocksOf({ priceList, total: 199, ...detail }).flatMap((block) => block.lines);
    expect(lines.map(({ name, amount, count }) => [name, amount, count].join(''))).toEqual(shown);
  });
});

describe('the line of a flight', () => {
  const line = {
    ...{ depDate: '2019-03-05', depTime: '08:00', originName: '杭州', depTerm: 'T3', dueTime: '很久' },
    ...{ arrDate: '2019-03-06', arrTime: '01:10', desAirport: '地窝堡', destinationName: '乌鲁木齐', carrier: '厦航' },
  };
  // The departure has no airport, so the city name is used with the terminal added. The arrival
  // has one, which wins over `destinationName`.
  const from = { day: '03-05', time: '08:00', place: '杭州T3' };
  const to = { day: '03-06', time: '01:10', place: '地窝堡' };

  it.each([
    ['2019-03-05 23:30', '2019-03-06 01:10', '1小时40分'],
    ['2019-03-05 08:00', '2019-03-06 10:00', '26小时0分'],
    ['2019-03-05 08:00', undefined, ''],
  ])('from %s to %s takes "%s"', (start, end, text) => {
    expect(getDueTime(start, end)).toBe(text);
  });

  it('has one part if the stop is an empty text', () => {
    // `['']` has length 1, so the flight isn't split and `dueTime` passes through unparsed, even
    // as "很久".
    expect(legsOf({ ...line, stopItem: [''] })).toEqual([{ from, to, duration: '很久', carrier: '厦航' }]);
  });

  it('has two parts with a stopover, each with its own duration and without a carrier', () => {
    // From 11:30 to 01:10 on the next day are 820 minutes, which is 13 hours and 40 minutes.
    expect(legsOf({ ...line, stopItem: ['西安', '2019-03-05 10:00', '2019-03-05 11:30'] })).toEqual([
      { from, to: { day: '03-05', time: '10:00', place: '西安' }, duration: '2小时0分' },
      {
        stop: { duration: '1小时30分', city: '西安' },
        ...{ from: { day: '03-05', time: '11:30', place: '西安' }, to, duration: '13小时40分' },
      },
    ]);
  });

  it('leaves out missing values', () => {
    expect(flightOf({ flightNo: 'CZ1', planeMode: '738' })).toBe('CZ1 I 738');
    // With no departure from the stopover, the durations that need it must come out as empty
    // texts.
    expect(JSON.stringify(legsOf({ stopItem: ['西安', '2019-03-05 10:00'] }))).not.toMatch(/NaN|undefined|Invalid/);
  });
});
