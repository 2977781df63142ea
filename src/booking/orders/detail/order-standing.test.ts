/*
 * Checks who counts as the owner of an order, and when the service finds a payment that is still
 * due. The first table calls `isOwnOrder()` directly. The second one goes through
 * `OrderStandingService`, with a fake host app and a fake list of orders.
 */
import { TestBed } from '@angular/core/testing';
import { ConfigService } from '../../core/config.service';
import { type OrderCard } from '../list/order-card.component';
import { type OrderQuery } from '../list/order-list';
import { OrderStandingService, isOwnOrder } from './order-standing';

const user = { userId: 's1', name: '林晓舟', mobile: '13800000002' };

it.each([
  ['who has booked it', 's1', { name: '李娜娜', phone: '13800000005' }, true],
  ['who travels on it', 's2', { name: '林晓舟', phone: '' }, true],
  [
    'whose name is in Latin letters, but whose phone number matches',
    's2',
    { name: 'LIN/XIAOZHOU', phone: '13800000002' },
    true,
  ],
  ['who only travels with the passenger', 's2', { name: '李娜娜', phone: '13800000005' }, false],
  ["if the service doesn't say who has booked it", undefined, { name: '李娜娜' }, true],
])('decides whether an order belongs to the user %s', (_, bookingUserId, traveller, expected) => {
  expect(isOwnOrder({ bookingUserId, travellers: [traveller] }, user)).toBe(expected);
});

const trade = { tradeId: 't1', tradeEndTime: '2031-03-01T10:00' };
/**
 * One booking with two tickets that share a trade. An order matches this card if its `orderId`
 * equals that of either ticket.
 */
const booked: OrderCard = {
  ...{ trade, offersPayment: true, greyed: false, stamps: [] },
  tickets: [{ orderId: '7' }, { orderId: '7-2' }],
};

// `personNum` is 2 because it counts the tickets on the card, although the order asked for is just
// one of them.
it.each([
  ['the second of two tickets', { orderId: '7-2', orderStatus: 10 }, { tradeId: 't1', personNum: 2 }],
  ['another booking', { orderId: '8', orderStatus: 10 }, undefined],
  ['a paid order', { orderId: '7', orderStatus: 12 }, undefined],
])("finds the unpaid payment for %s in the user's list", async (_, order, payment) => {
  TestBed.configureTestingModule({
    providers: [{ provide: ConfigService, useValue: { getCurrentUserInfo: async () => user } }],
  });
  // The answer is the same for every query. Order 7 is on the card even when its state is 12, so
  // the missing payment in that case comes from the check of the state, not from the search.
  const find = vi.fn(async (_query: OrderQuery) => ({ entries: [booked] }));
  const facts = { ...order, bookingUserId: 's1', travellers: [] };
  const { due } = await TestBed.inject(OrderStandingService).of('hotel', facts, { find, cardOf: (card) => card });
  if (payment) expect(due).toMatchObject({ endsAt: trade.tradeEndTime, order: { orderType: 'hotel', ...payment } });
  else expect(due).toBeUndefined();
});
