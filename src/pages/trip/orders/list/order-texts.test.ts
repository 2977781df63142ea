/*
 * Checks the place and the facts that `textsOf` builds for a flight, two stays and an unsupported
 * kind. The hotel names have five and six characters, so they lie on both sides of the limit for
 * shortening. The flight's time must stay 23:05 in whatever time zone the test runs.
 */
import { type HostOrder } from './my-orders.service';
import { textsOf } from './order-texts';

const stay = { type: 'hotel', city: '成都', detailInfo: { checkInDate: '2019-03-05', checkOutDate: '2019-03-07' } };

it.each<[Partial<HostOrder>, string | undefined, string | undefined]>([
  [
    { type: 'flight', arrivalCity: { name: '北京' }, departTime: '2019-03-05T23:05:00.000Z', flightNo: 'CA1' },
    '-北京',
    '出发时间 03月05日 23:05 航班CA1',
  ],
  [{ ...stay, hotelName: '锦江大酒店' }, '成都', '入住 03月05日 离店 03月07日 锦江大酒店'],
  [{ ...stay, hotelName: '锦江宾馆东楼' }, '成都', '入住 03月05日 离店 03月07日 锦江宾馆东...'],
  [{ type: 'car', city: '成都' }, undefined, undefined],
])('describes the order %j', (order, place, facts) => {
  const texts = textsOf(order as HostOrder);
  expect([texts.place, texts.facts]).toEqual([place, facts]);
});
