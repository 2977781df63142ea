import { EOrderStatus } from '@models/trip/trip.enums';
import { bookingTag } from './plan-details';

const { WAIT_SUBMIT, SUCCESS, WAIT_PAYMENT, REFUND_SUCCESS } = EOrderStatus;

it.each<[string | undefined, EOrderStatus, number, number | undefined]>([
  [undefined, WAIT_SUBMIT, 1, undefined],
  ['待支付', WAIT_PAYMENT, 1, undefined],
  ['已预订', SUCCESS, 1, undefined],
  // It isn't known which of the three travellers the booking is for.
  ['已有订单', SUCCESS, 3, undefined],
  ['已有订单', SUCCESS, 3, 3],
  [undefined, WAIT_SUBMIT, 3, 3],
  ['待支付', WAIT_PAYMENT, 3, 2],
  ['部分预订', SUCCESS, 3, 1],
  // One traveller's ticket was refunded. The other two still have theirs.
  ['部分预订', REFUND_SUCCESS, 3, 1],
  ['已预订', SUCCESS, 3, 0],
])(
  'shows "%s" for an item in the state %i with %i travellers, of whom %s lack a ticket',
  (text, reserveStatus, size, lack) => {
    const lacking = lack === undefined ? undefined : Array(lack).fill('');
    expect(bookingTag({ reserveStatus }, { staffList: Array(size).fill('') }, lacking)?.text).toBe(text);
  },
);
