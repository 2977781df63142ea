/*
 * Renders the booking widgets with given inputs, and compares the text, the marked options and the
 * emitted values with what a user should get. The countdown tests run on a fake clock, so minutes
 * pass without waiting.
 */
import { ContactsInfoComponent } from './contacts/contacts-info.component';
import { CountDownComponent } from './count-down/count-down.component';
import { OrderInfoComponent } from './order-info/order-info.component';
import { PassengerInfoComponent } from './passengers/passenger-info.component';
import { show } from './testing/show';
import { SortSelectComponent } from './twins/sort-select.component';

const idNo = '330106199203150027';
/**
 * The first two characters and the last one stay readable.
 */
const masked = '33***************7';
const passenger = { staffId: 's1', fullName: '林晓舟', mobile: '138', certificateType: 1, idNo, ticketNo: 'T1' };

// The passenger has a ticket number in all three rows, but only the flight with `getTicket` shows
// it. With `create`, the document number is shown in full.
it.each([
  [{ tripType: 'plane', getTicket: true }, `乘机人信息林晓舟138身份证${masked}票号T1`],
  [{ tripType: 'plane', create: true }, `乘机人信息林晓舟138身份证${idNo}`],
  [{ tripType: 'train', getTicket: true }, `乘车人信息林晓舟138身份证${masked}`],
])('shows passengers with %j', (inputs, text) => {
  expect(show(PassengerInfoComponent, { passengerInfo: [passenger], ...inputs }).text()).toBe(text);
});

// `mobile` wins over `phoneNumber`, which is used if `mobile` is missing. With `showCard: false`,
// the number is masked.
it.each([
  [{ contact: { name: '甲', mobile: '13800000002', phoneNumber: '1' } }, '13800000002'],
  [{ contact: { name: '甲', phoneNumber: '13900000001' }, showCard: false }, '13********1'],
])('shows the contact of %j', (inputs, number) => {
  expect(show(ContactsInfoComponent, inputs).text()).toBe(`联系人信息姓名甲手机号${number}`);
});

it.each([
  ['train', false, '取票号：E1查看详情', ['o1']],
  ['plane', false, '票号：E1查看详情', ['o1']],
  ['train', true, '取票号：E1', []],
])("shows a ticket for a %s; on the ticket's own page: %j", (tripType, isTrainOrderDetail, end, opened) => {
  const order = {
    orderId: 'o1',
    passengerName: '甲',
    seatType: 3,
    seatNum: '5F',
    cardType: 1,
    idCard: idNo,
    ticketNo: 'E1',
  };
  const ticket = show(OrderInfoComponent, { order, tripType, isTrainOrderDetail });
  const asked: string[] = [];
  ticket.fixture.componentInstance.detailAsked.subscribe((orderNo) => asked.push(orderNo));
  expect(ticket.text()).toBe(`甲二等座5F身份证${masked}${end}`);
  // On the ticket's own page there is no button for the details, so nothing is clicked and `asked`
  // stays empty.
  ticket.buttons[0]?.click();
  expect(asked).toEqual(opened);
});

// The text "1" selects the value 1. The value 0 counts as no value, so 默认 can only be chosen by
// its name. That is why the last row marks nothing, although the values are equal.
it.each([
  [{ name: '', value: '1' }, [false, true]],
  [{ name: '默认', value: '' }, [true, false]],
  [{ name: '', value: 0 }, [false, false]],
])('marks the option %j by its value, compared as text, or by its name', (statusSelected, marks) => {
  const statusList = [
    { name: '默认', value: 0 },
    { name: '价格', value: 1 },
  ];
  const { buttons } = show(SortSelectComponent, { statusList, statusSelected });
  expect(buttons.map((button) => button.getAttribute('aria-checked') === 'true')).toEqual(marks);
});

describe('the countdown', () => {
  // The fake clock must be in place before the component is created, because its timer and the
  // current time have to advance together.
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function start(times: unknown) {
    const counter = show(CountDownComponent, { times });
    const ended = vi.fn();
    counter.fixture.componentInstance.expiredTime.subscribe(ended);
    return { ...counter, ended, after: (seconds: number) => (vi.advanceTimersByTime(seconds * 1000), counter.text()) };
  }

  it('shows the remaining time immediately, and emits the end once', () => {
    // The extra half second shows that the time is rounded down: 751.5 s is 12:31, and after 751 s
    // the remaining 0.5 s is 00:00. The end isn't emitted until that half second has passed too.
    const times = new Date(Date.now() + 751_500).toISOString();
    const { after, text, ended } = start(times);
    expect([text(), after(1), after(625), after(125)]).toEqual(['12:31', '12:30', '02:05', '00:00']);
    expect(ended).not.toHaveBeenCalled();
    expect(after(5)).toBe('00:00');
    expect(ended.mock.calls).toEqual([[times]]);
  });

  // An end that has already passed at the start is treated like a missing or unreadable one.
  const beforeItsTime = '2001-01-01T00:00:00Z';
  it.each([undefined, null, '', 'soon', beforeItsTime])('shows nothing and emits nothing if the end is %j', (times) => {
    const { after, ended } = start(times);
    expect(after(5)).toBe('');
    expect(ended).not.toHaveBeenCalled();
  });
});
