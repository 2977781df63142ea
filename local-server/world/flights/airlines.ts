import { EPlaneShape } from '../../../src/booking/core/booking.enums';

export interface Airline {
  code: string;
  shortName: string;
  chineseName: string;
  name: string;
  /** The airline's own names for some classes, by the class's letter. */
  seatClasses: Record<string, string>;
}

export const airlines: Airline[] = (
  [
    ['CA', '中国国航', '中国国际航空', 'Air China', { Y: '标准经济舱', C: '公务舱' }],
    ['MU', '东方航空', '中国东方航空', 'China Eastern Airlines', { V: '优惠经济舱', W: '超级经济舱', C: '公务舱' }],
    ['CZ', '南方航空', '中国南方航空', 'China Southern Airlines', { W: '明珠经济舱', C: '公务舱' }],
    ['HU', '海南航空', '海南航空', 'Hainan Airlines', { V: '特惠经济舱', C: '公务舱' }],
    ['MF', '厦门航空', '厦门航空', 'Xiamen Airlines', { Y: '经济舱' }],
    ['ZH', '深圳航空', '深圳航空', 'Shenzhen Airlines', { W: '舒适经济舱' }],
    ['3U', '四川航空', '四川航空', 'Sichuan Airlines', { C: '公务舱' }],
  ] as const
).map(([code, shortName, chineseName, name, seatClasses]) => ({ code, shortName, chineseName, name, seatClasses }));

export const fleet = [
  { code: '738', shape: EPlaneShape.NARROW },
  { code: '333', shape: EPlaneShape.WIDE },
  { code: '321', shape: EPlaneShape.MEDIUM },
  { code: '320', shape: EPlaneShape.NARROW },
  { code: '789', shape: EPlaneShape.WIDE },
];
