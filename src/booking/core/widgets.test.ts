import { type Provider, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type AnyPageHandle, Navigation, Overlays, PagePlace, PageStack } from '@app/navigation';
import { BookingService } from './booking.service';
import { ContactsInfoComponent } from './contacts/contacts-info.component';
import { CountDownComponent } from './count-down/count-down.component';
import { OrderInfoComponent } from './order-info/order-info.component';
import { EReserveStatus } from './order.enums';
import { PassengerInfoEditComponent } from './passengers/passenger-info-edit.component';
import { PassengerInfoComponent } from './passengers/passenger-info.component';
import { TicketStatusComponent } from './ticket-status/ticket-status.component';
import { SortSelectComponent } from './twins/sort-select.component';

function show<T>(type: Type<T>, inputs: object, providers: Provider[] = []) {
  TestBed.configureTestingModule({ providers });
  const fixture = TestBed.createComponent(type);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  const element: HTMLElement = fixture.nativeElement;
  return {
    fixture,
    buttons: [...element.querySelectorAll('button')],
    text() {
      fixture.componentRef.changeDetectorRef.markForCheck();
      fixture.detectChanges();
      return element.textContent!.replace(/\s/g, '');
    },
  };
}

const idNo = '330106199203150027';
const masked = '33***************7';
const passenger = { staffId: 's1', fullName: '林晓舟', mobile: '138', certificateType: 1, idNo, ticketNo: 'T1' };

it.each([
  [{ tripType: 'plane', getTicket: true }, `乘机人信息林晓舟138身份证${masked}票号T1`],
  [{ tripType: 'plane', create: true }, `乘机人信息林晓舟138身份证${idNo}`],
  [{ tripType: 'train', getTicket: true }, `乘车人信息林晓舟138身份证${masked}`],
])('shows passengers with %j', (inputs, text) => {
  expect(show(PassengerInfoComponent, { passengerInfo: [passenger], ...inputs }).text()).toBe(text);
});

it.each([
  [undefined, ['LicenseTypePage', { staffId: 's1' }], '138'],
  [1, ['CreateExternalTravellerPage', { id: 's1' }], '139'],
])('writes the chosen document into the entry of a traveller of kind %j', async (itravelerType, opened, mobile) => {
  const saved = { staffId: 'x', fullName: '林小舟', mobile: '139', certificateType: 2, idNo: 'E1', lastName: 'LIN' };
  const modal = vi.fn((_: AnyPageHandle, __: unknown) => ({
    closed: new Promise((close) => setTimeout(close, 0, { data: saved })),
  }));
  const entries = [
    { ...passenger, staffId: 's0' },
    { ...passenger, idNo: '', itravelerType },
  ];
  const list = show(PassengerInfoEditComponent, { passengerInfoList: entries }, [
    { provide: Overlays, useValue: { modal } },
  ]);
  expect(list.text()).toBe(`乘车人信息林晓舟138身份证${idNo}林晓舟138添加证件信息`);

  list.buttons[1].click();
  list.buttons[1].click();
  await vi.waitFor(() => expect(entries[1]).toMatchObject({ ...saved, staffId: 's1', mobile }));
  expect(modal.mock.calls.map(([{ name }, params]) => [name, params])).toEqual([opened]);
  expect(entries[0].idNo).toBe(idNo);
});

it.each([
  [{ contact: { name: '甲', mobile: '13800000002', phoneNumber: '1' } }, '13800000002'],
  [{ contact: { name: '甲', phoneNumber: '13900000001' }, showCard: false }, '13********1'],
])('shows the contact of %j', (inputs, number) => {
  expect(show(ContactsInfoComponent, inputs).text()).toBe(`联系人信息姓名甲手机号${number}`);
});

it.each([
  ['train', false, '取票号：E1查看详情', ['ReserveTrainOrderDetailPage']],
  ['plane', false, '票号：E1查看详情', ['ReserveOrderDetailPage']],
  ['hotel', false, '票号：E1查看详情', []],
  ['train', true, '取票号：E1', []],
])('shows a ticket of a %s, on its own page: %j', (tripType, isTrainOrderDetail, end, opened) => {
  const push = vi.fn();
  const order = {
    orderId: 'o1',
    passengerName: '甲',
    seatType: 3,
    seatNum: '5F',
    cardType: 1,
    idCard: idNo,
    ticketNo: 'E1',
  };
  const ticket = show(OrderInfoComponent, { order, tripType, isTrainOrderDetail }, [
    { provide: PageStack, useValue: { push } },
  ]);
  expect(ticket.text()).toBe(`甲二等座5F身份证${masked}${end}`);
  ticket.buttons[0]?.click();
  expect(push.mock.calls.map(([{ name }, params]) => [name, params])).toEqual(
    opened.map((name) => [name, { orderNo: 'o1' }]),
  );
});

it('leaves the package from the result card, home or to the orders of its kind', () => {
  const place = { stack: {}, index: 3 };
  const card = show(TicketStatusComponent, { ticketInfo: { status: EReserveStatus.ORDER, orderType: 'train' } }, [
    { provide: PagePlace, useValue: place },
    { provide: Overlays, useValue: {} },
    { provide: Navigation, useValue: {} },
  ]);
  const finish = (TestBed.inject(BookingService).finishFun = vi.fn());
  for (const button of card.buttons.slice(1)) button.click();
  expect(finish.mock.calls).toStrictEqual([
    [{ redirectTo: 'home' }],
    [{ redirectTo: 'train-order-list', option: { currentNav: place.stack, currentViewIndex: 3 } }],
  ]);
});

it.each([
  [{ name: '', value: '1' }, [false, true]],
  [{ name: '默认', value: '' }, [true, false]],
  [{ name: '', value: 0 }, [false, false]],
])('marks the option %j by its value as a text, or by its name', (statusSelected, marks) => {
  const statusList = [
    { name: '默认', value: 0 },
    { name: '价格', value: 1 },
  ];
  const { buttons } = show(SortSelectComponent, { statusList, statusSelected });
  expect(buttons.map((button) => button.getAttribute('aria-checked') === 'true')).toEqual(marks);
});

describe('the count-down', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  function start(times: unknown) {
    const counter = show(CountDownComponent, { times });
    const ended = vi.fn();
    counter.fixture.componentInstance.expiredTime.subscribe(ended);
    return { ...counter, ended, after: (seconds: number) => (vi.advanceTimersByTime(seconds * 1000), counter.text()) };
  }

  it('starts after a second and reports the end once', () => {
    const times = new Date(Date.now() + 751_500).toISOString();
    const { after, ended } = start(times);
    expect([after(0.5), after(0.5), after(625), after(125)]).toEqual(['', '12:30', '02:05', '00:00']);
    expect(ended).not.toHaveBeenCalled();
    expect(after(5)).toBe('00:00');
    expect(ended.mock.calls).toEqual([[times]]);
  });

  it.each([undefined, null, '', 'soon'])('shows nothing and never reports with the end %j', (times) => {
    const { after, ended } = start(times);
    expect(after(5)).toBe('');
    expect(ended).not.toHaveBeenCalled();
  });
});
