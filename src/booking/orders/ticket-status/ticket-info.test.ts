/*
 * Checks the texts and the price details shown after an order, a change or a refund was requested,
 * including a status without texts of its own.
 */
import { EReserveStatus } from '../../core/order.enums';
import { type TicketInfo, breakdownOf, wordsFor } from './ticket-info';

const { ORDER, CHANGE, RETURN } = EReserveStatus;
const unknown = 9 as number;

// In floating point, `1000.2 * 3` is slightly more than 3000.6, so the first case also checks the
// rounding. The refund shows no amount, although 200 is given.
it.each<[TicketInfo, string]>([
  [{ status: ORDER, orderType: 'plane', allPrice: 1000.2 * 3 }, '处理中|订单申请|3000.6|订单总支出|查看订单'],
  [{ status: ORDER, orderType: 'train', allPrice: 0 }, '处理中|订单申请||订单总支出|查看订单'],
  [{ status: CHANGE, orderType: 'plane', allPrice: 200 }, '处理中|改签申请||改签费用|查看改签单'],
  [{ status: RETURN, orderType: 'hotel', allPrice: 200 }, '处理中|退票申请||订单总支出|查看订单'],
  [{ status: unknown, orderType: 'hotel' }, '处理中|||订单总支出|查看订单'],
  [{ status: unknown, orderType: 'plane', allPrice: 200 }, '|||订单总支出|查看订单'],
])('for %j, shows the texts %s', (info, said) => {
  const { headline, notice, amount, amountLabel, toOrders } = wordsFor(info);
  // Only the start of the first notice is compared, and a missing part leaves nothing between the
  // bars.
  expect([headline, notice[0]?.slice(0, 4), amount, amountLabel, toOrders].join('|')).toBe(said);
});

it('splits the price of a flight by person, and the price of a hotel by night', () => {
  // For the flight, (950.1 + 50.1) × 3 gives 3000.6 and `allPrice` is ignored; the hotel uses
  // `allPrice` as its total.
  const info = { status: ORDER, price: 950.1, tax: 50.1, peopleNum: 3, allPrice: 900, hotelPriceList: [] };
  expect(breakdownOf({ ...info, orderType: 'plane' })).toEqual({
    priceType: 0,
    tripType: 'plane',
    priceDetail: { ticketPrice: 950.1, tax: 50.1, peopleNum: 3, payPrice: 3000.6 },
  });
  expect(breakdownOf({ ...info, orderType: 'hotel' })).toEqual({
    ...{ priceType: 0, tripType: 'hotel' },
    ...{ hotelPriceList: [], customerNum: 3, totalPrice: 900 },
  });
});
