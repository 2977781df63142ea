import { endKeys } from '@shared/stored-key';
import { applyAnswer, keepAnswer } from './fare-answers';
import { type PlaneOrderSummary } from './plane-orders';

const question = { orderId: 'one', orderStatus: 0, ticketPrice: 1050, oldTicketPrice: 1000 } as PlaneOrderSummary;
const tickets = [{ orderId: 'one' }, { orderId: 'second' }];

/** Lists the order several times, each time with other `fields`. Returns the state that the app shows each time. */
const statesOf = (...listed: Partial<PlaneOrderSummary>[]) =>
  listed.map((fields) => {
    const order = { ...question, ...fields };
    applyAnswer({ flightOrderDetailVm: order });
    return order.orderStatus;
  });

beforeEach(() => {
  localStorage.clear();
  keepAnswer({ flightOrderDetailVm: question, orderDetailVms: tickets }, 4);
});

it.each<[string, Partial<PlaneOrderSummary>[], number[]]>([
  ['while the former state is listed', [{}, {}], [4, 4]],
  ['until another state is', [{}, { orderStatus: 21 }, {}], [4, 21, 0]],
  ['for that price alone', [{ ticketPrice: 1100 }], [0]],
  ['not for the way back to a price', [{ oldTicketPrice: 1100 }], [0]],
  ['in a list that names another ticket first', [{ orderId: 'second' }], [4]],
  ['for that order alone', [{ orderId: 'other' }, {}], [0, 4]],
])('an answer holds %s', (_, listed, expected) => {
  expect(statesOf(...listed)).toEqual(expected);
});

it('an answer holds after a logout, as the order was answered for good', () => {
  endKeys('person');
  expect(statesOf({})).toEqual([4]);
});
