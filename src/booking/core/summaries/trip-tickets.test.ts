/*
 * Checks which travellers `withoutTicket` reports for one item of a trip. The first table varies
 * the state, payment and route of whole orders. The second varies a single issued order: its
 * tickets, numbers and booking time. Both start from the same item and an order for 林晓舟, and
 * change only what the case is about.
 */
import { EOtherOrderStatus, EplaneOrderStatus } from '../order.enums';
import { type BookedItem, type TripOrder, withoutTicket } from './trip-tickets';

const { WAIT_PAY, WAIT_CONFIRM, WAIT_CHANGE, SUCCESS_OUT, SUCCESS_CHANGE, NEW_SUCCESS_CHANGE } = EplaneOrderStatus;
const { TICKET_REFUNDING, TICKET_REFUND_SUCCESS, TICKET_REFUND_FAIL, TICKET_OUT_FAIL } = EplaneOrderStatus;
const { SUCCESS_CONFIEM, TICKET_CONFIRGING } = EplaneOrderStatus;
const { PRICE_CHANGED, TICKETING, CANCELLED } = EOtherOrderStatus;

const [lin, li, zhang] = [
  { id: 's1', name: '林晓舟', mobile: '1' },
  { id: 's2', name: '李娜娜', mobile: '2' },
  { id: 's3', name: '张伟', mobile: '3' },
];
const item: BookedItem = { id: 'out', orderNo: null, places: ['杭州', '北京'] };
/**
 * The ticket has no phone number and no state, so it is matched by name and takes the state of its
 * order. `more` replaces whole fields: a case with `tickets` loses the default one.
 */
const order = (orderStatus: number, more: Partial<TripOrder> = {}): TripOrder => ({
  ...{ kind: 'plane', orderId: 'n1', tripDetailId: 'out', orderStatus, places: ['杭州', '北京'] },
  tickets: [{ name: '林晓舟' }],
  ...more,
});
const unpaid = { orderPayStatus: WAIT_PAY, tradeStatus: 'WAIT_BUYER_PAY' };
/**
 * The expected lists name those who still need a ticket: `has` means that 林晓舟 has one, `lacks`
 * that nobody has.
 */
const has = [li, zhang];
const lacks = [lin, li, zhang];

// One valid ticket is enough, whatever other orders say. `SUCCESS_CHANGE` alone doesn't count, so
// a replaced ticket depends on its successor. Places are compared by position, so the way back is
// a different route.
it.each<[string, TripOrder[], object[]]>([
  ['nothing', [], lacks],
  ['an issued ticket', [order(SUCCESS_OUT)], has],
  ['a confirmed room', [order(SUCCESS_CONFIEM)], has],
  ['a paid order that the supplier is working on', [order(TICKETING)], has],
  ['a paid flight whose price has changed', [order(PRICE_CHANGED)], has],
  ['an unpaid order', [order(WAIT_CONFIRM, unpaid)], lacks],
  ["an order that wasn't paid in time", [order(WAIT_CONFIRM, { ...unpaid, tradeStatus: 'TRADE_CLOSED' })], lacks],
  ['a cancelled order', [order(CANCELLED)], lacks],
  ['a refused order', [order(TICKET_OUT_FAIL)], lacks],
  ['a ticket that is being returned', [order(TICKET_REFUNDING)], lacks],
  ['a refund that waits for confirmation', [order(TICKET_CONFIRGING, { orderType: 'return' })], lacks],
  ['a returned ticket', [order(TICKET_REFUND_SUCCESS)], lacks],
  ['a ticket whose refund was refused', [order(TICKET_REFUND_FAIL)], has],
  ["a change that isn't paid yet", [order(WAIT_CHANGE, { ...unpaid, orderType: 'change' })], has],
  ['a ticket and the new ticket that has replaced it', [order(SUCCESS_CHANGE), order(NEW_SUCCESS_CHANGE)], has],
  ['a replaced ticket whose new ticket was returned', [order(SUCCESS_CHANGE), order(TICKET_REFUND_SUCCESS)], lacks],
  ['a refused order after an issued one', [order(SUCCESS_OUT), order(TICKET_OUT_FAIL)], has],
  ['a ticket for another item', [order(SUCCESS_OUT, { tripDetailId: 'back' })], lacks],
  ['a ticket without an item, but with the same route', [order(SUCCESS_OUT, { tripDetailId: null })], has],
  ['a ticket for the way back', [order(SUCCESS_OUT, { tripDetailId: '', places: ['北京', '杭州'] })], lacks],
])('finds the travellers without a ticket if there is %s', (_, orders, expected) => {
  expect(withoutTicket(item, [lin, li, zhang], orders)).toEqual(expected);
});

/**
 * Order `n1` is outdated unless it was booked after 2 March and has the item's cities.
 */
const modified = { outdatedOrders: ['n1'], since: '2030-03-02' };

// 张伟's ticket state is null, so the order's state applies and he has a ticket, while 林晓舟's own
// refund counts for him alone. A name that fits exactly one traveller beats the phone number. "林舟"
// fits nobody, so mobile 1 decides.
it.each<[string, Partial<TripOrder>, Partial<BookedItem>, object[]]>([
  ['for several people', { tickets: [{ name: '林晓舟' }, { name: '张伟' }] }, {}, [li]],
  [
    'for several people, one of whom has returned it',
    {
      tickets: [
        { name: '林晓舟', orderStatus: TICKET_REFUND_SUCCESS },
        { name: '张伟', orderStatus: null },
      ],
    },
    {},
    [lin, li],
  ],
  ["with another traveller's phone number", { tickets: [{ name: '李娜娜', mobile: '1' }] }, {}, [lin, zhang]],
  ['with an old name', { tickets: [{ name: '林舟', mobile: '1' }] }, {}, has],
  ['that is recognised only by its order number', { tripDetailId: null, places: [null, null] }, { orderNo: 'n1' }, has],
  ["that doesn't fit the changed trip any more", { bookingTime: '2030-03-01' }, modified, lacks],
  ['that was booked for the changed trip', { bookingTime: '2030-03-03' }, modified, has],
  [
    'to another city, whose day was changed later',
    { bookingTime: '2030-03-03', places: ['杭州', '昆明'] },
    modified,
    lacks,
  ],
])('finds the travellers without a ticket if there is a ticket %s', (_, more, known, expected) => {
  expect(withoutTicket({ ...item, ...known }, [lin, li, zhang], [order(SUCCESS_OUT, more)])).toEqual(expected);
});

// Both travellers fit the name, so mobile 4 gives the ticket to `s4`, and the one with mobile 3 is
// left.
it('uses the phone numbers to tell apart people with the same name', () => {
  const namesakes = [zhang, { ...zhang, id: 's4', mobile: '4' }];
  const orders = [order(SUCCESS_OUT, { tickets: [{ name: '张伟', mobile: '4' }] })];
  expect(withoutTicket(item, namesakes, orders)).toEqual([zhang]);
});
