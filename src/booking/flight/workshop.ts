/*
 * Lists sample openings of the flight pages, each with a label, a page and a function that makes
 * its parameters. Because these are functions, dates are computed when one is called and not when
 * the module loads. Search dates and flight times count from today, so the samples don't expire.
 */
import { inject } from '@angular/core';
import { daysFromToday, formatDate } from '@shared/dates';
import { line } from '@workshop/line';
import { ECertificateType } from '../core/booking.enums';
import { ConfigService } from '../core/config.service';
import { EReserveStatus } from '../core/order.enums';
import { travellersOf } from '../core/traveller';
import { planeListPage, planeModelPage, reserveDetailPage, reservePlaneSuccessPage } from './pages';

const mobile = '13800000002';
const searchTo = (id: string, name: string) => ({
  departCity: { id: '1808925', name: '杭州' },
  arriveCity: { id, name },
  date: formatDate(daysFromToday(7), 'YYYY-MM-DD'),
});

/** The second traveller has no document yet. */
async function searchForThree() {
  // `inject` must come before the first `await`, because the injection context ends there.
  const config = inject(ConfigService);
  // The searches run in parallel, but `Promise.all` keeps the order of the names. A search with an
  // empty result disappears in `flat()`, so `contact` is the first person found.
  const found = ['林晓舟', '方子墨', '周明轩'].map((val) => config.searchStaffList({ val, pageNo: 1, limit: 1 }));
  const people = (await Promise.all(found)).flat();
  const ids = people.map(({ id }) => id);
  return { searchObj: searchTo('2038349', '北京'), travellerList: await travellersOf(ids, config), contact: people[0] };
}

/** The change of a ticket from one of the local server's sample orders. */
const changeOfTicket = () => ({
  ...{ isChangeTicket: true, originalId: '8010000004', airlineCode: 'CZ', originalTicketPrice: 1200 },
  searchObj: searchTo('1809857', '广州'),
  ticketNo: '999-1234567890',
  changeReason: '个人原因（临时行程有变，选错时间等）',
  travellerList: [{ fullName: '林晓舟', mobile, idNo: '330106199203150027', certificateType: ECertificateType.ID }],
  contact: { name: '林晓舟', phoneNumber: mobile },
});

/**
 * The price rises by 270, from 1880 to 2150, and the flight arrives on the day after its
 * departure.
 */
const dearerFlight = () => ({
  ...{ departureName: '杭州', departurePlaceName: '萧山机场', departurePlaceTerminal: 'T3' },
  ...{ arrivalName: '乌鲁木齐', arrivalPlaceName: '地窝堡国际机场', arrivalPlaceTerminal: '--' },
  ...{ departureTime: daysFromToday(7, 20), arrivalTime: daysFromToday(8, 2), stopNumber: 1 },
  ...{ oldTicketPrice: 1880, ticketPrice: 2150 },
  flightDetail: {
    ...{ airlineName: '南方航空', flightNo: 'CZ6940', aircraft: { code: '789', shape: 'L' }, codeShare: true },
    ...{ cabinName: '经济舱', cabinCode: 'Y', hasBreakfast: true },
  },
});

/**
 * `as const` keeps `orderType` as the literal type `'plane'`; otherwise it would widen to
 * `string`.
 */
const refund = {
  ...{ status: EReserveStatus.RETURN, tmc: 'meiya', price: 980, tax: 80, peopleNum: 1 },
  orderType: 'plane',
} as const;

export const lines = [
  line('三人的航班', planeListPage, { params: searchForThree, mobile }),
  line('改签的航班', planeListPage, { params: changeOfTicket, mobile }),
  line('机票价格变动', planeModelPage, {
    as: 'modal',
    modal: { cover: 'clear', label: '价格变动' },
    params: () => ({ flightDetail: dearerFlight(), isOrderList: true }),
  }),
  line('机票退票已提交', reservePlaneSuccessPage, { params: () => ({ orderInfo: refund }) }),
  line('三人的机票预订', reserveDetailPage, { params: () => ({ orderNo: '8010000005' }), mobile }),
];
