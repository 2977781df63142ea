/*
 * Builds complete replies from fixed defaults, so that a test states just the values it depends
 * on. A `flight` holds one `segment` unless told otherwise, and `more` is spread last, so it wins
 * over the defaults.
 */
import { type CabinReply, type FlightReply, type SegmentReply } from '../service/plane-replies';

// Sample replies of the booking service. Times without a zone are in the app's time zone.

export const segment = (from: string, to: string, more?: Partial<SegmentReply>): SegmentReply => ({
  intervalTime: 3600,
  airline: { code: 'CA', chineseName: '中国国际航空', chineseAcronymMedium: '国航' },
  departurePlace: { cityChineseName: from, airportChineseName: `${from}机场`, airportIata: `${from}A`, terminal: 'T1' },
  arrivalPlace: { cityChineseName: to, airportChineseName: `${to}机场`, airportIata: `${to}A`, terminal: 'T2' },
  aircraft: { code: '333', shape: 'L' },
  ...more,
});

/**
 * The merge is shallow: a `prices` in `more` replaces the whole default object, including
 * `orderMode`.
 */
export const flight = (more?: Partial<FlightReply>): FlightReply => ({
  ...{ airlineCode: 'CA', flightNo: 'CA1', codeShare: false, multipleSegments: false, stopNumber: 0, tmc: ['meiya'] },
  ...{ departureTime: '2030-03-05T08:00', arrivalTime: '2030-03-05T10:00' },
  prices: { currency: { value: '530.00' }, orderMode: 'order' },
  segments: [segment('杭州', '北京')],
  ...more,
});

/**
 * `cabin({ a: 530 })` has the `feeList` `[{ feeType: 'a', price: { value: 530 } }]`; strings stay
 * strings.
 */
export const cabin = (fees: Record<string, string | number>, more?: Partial<CabinReply>): CabinReply => ({
  ...{ cabinName: 'Y', cabinCode: 'ECONOMY', discount: 75, seatCount: 'A', tmc: 'meiya', logoUrl: '' },
  feeList: Object.entries(fees).map(([feeType, value]) => ({ feeType, price: { value } })),
  infoChange: { description: '不得签转' },
  ...more,
});
