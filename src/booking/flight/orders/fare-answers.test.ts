/*
 * Checks how long the stored answer to a new price replaces the state that the service lists. The
 * answer, state 4, is stored before each test under the numbers of both tickets, and statesOf then
 * plays the lists that arrive one after another.
 */
import { endKeys } from '@shared/stored-key';
import { applyAnswer, keepAnswer } from './fare-answers';
import { type PlaneOrderSummary } from './plane-orders';

/**
 * State 0 is the one that asks about a new price; an answer is applied only to an order in it.
 */
const question = { orderId: 'one', orderStatus: 0, ticketPrice: 1050, oldTicketPrice: 1000 } as PlaneOrderSummary;
const tickets = [{ orderId: 'one' }, { orderId: 'second' }];

/** The states that the app shows if the service sends the order several times, with these changes. */
const statesOf = (...listed: Partial<PlaneOrderSummary>[]) =>
  listed.map((fields) => {
    // A fresh copy each time, because applyAnswer changes the order in place.
    const order = { ...question, ...fields };
    applyAnswer({ flightOrderDetailVm: order });
    return order.orderStatus;
  });

beforeEach(() => {
  localStorage.clear();
  keepAnswer({ flightOrderDetailVm: question, orderDetailVms: tickets }, 4);
});

// In the second row, state 21 deletes the answer, so the 0 that follows stays 0. In the last row,
// another order's number leaves the answer alone.
it.each<[string, Partial<PlaneOrderSummary>[], number[]]>([
  ['as long as the service lists the old state', [{}, {}], [4, 4]],
  ['until the service lists another state', [{}, { orderStatus: 21 }, {}], [4, 21, 0]],
  ['only for this price', [{ ticketPrice: 1100 }], [0]],
  ['not if the price changes back', [{ oldTicketPrice: 1100 }], [0]],
  ['even if the next list has the number of another ticket', [{ orderId: 'second' }], [4]],
  ['only for this order', [{ orderId: 'other' }, {}], [0, 4]],
])('the answer to a new price counts %s', (_, listed, expected) => {
  expect(statesOf(...listed)).toEqual(expected);
});

it('the answer to a new price still counts after a logout', () => {
  endKeys('person');
  expect(statesOf({})).toEqual([4]);
});
