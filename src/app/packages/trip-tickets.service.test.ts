import { TestBed } from '@angular/core/testing';
import { Navigation, Overlays } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EOrderStatus, ETripType } from '@models/trip/trip.enums';
import { answerTimeout } from '@shared/timeouts';
import { BookingPeopleService } from './booking-callbacks/booking-people.service';
import { BookingOrdersService } from './booking-orders.service';
import { BookingService, EplaneOrderStatus, type TripOrder } from './entry-services';
import { TripTicketsService } from './trip-tickets.service';

const [lin, li, zhang] = ['林晓舟', '李娜娜', '张伟'].map((name, at) => ({ id: `s${at + 1}`, name }));
const detail = { id: 'out', type: ETripType.OUT_TRIP, reserveStatus: EOrderStatus.WAIT_SUBMIT } as AnyTripDetail;
const keys = { tripId: 'trip', detailId: 'out' };
const planFor = (people: object[]) =>
  ({ id: 'trip', staffList: people.map((each) => (each as Staff).id), staffListSnapshot: people }) as TripPlan;

const { SUCCESS_OUT, WAIT_CONFIRM, WAIT_PAY } = EplaneOrderStatus;
const issued = { orderStatus: SUCCESS_OUT };
const unpaid = { orderStatus: WAIT_CONFIRM, orderPayStatus: WAIT_PAY, tradeStatus: 'WAIT_BUYER_PAY' };
const orderOf = (orderId: string, state: object, ...people: { name: string }[]): TripOrder => ({
  ...{ kind: 'plane', orderId, tripDetailId: 'out', places: [], bookingUserId: people.length ? 's2' : '' },
  ...state,
  tickets: people.map(({ name }) => ({ name })),
});

/** The servers' data, and the user's answer to each question. */
let orders: TripOrder[];
let staff: object[];
let plan: TripPlan;
let answer: string;
const [alert, getTripOrders, payOrder] = Array.from({ length: 3 }, () => vi.fn());
let tickets: TripTicketsService;

beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(Staff, 'getCurrentId').mockResolvedValue(lin.id);
  [orders, staff, plan, answer] = [[], [lin, li, zhang], planFor([lin, li]), 'cancel'];
  getTripOrders.mockImplementation(async () => orders);
  alert.mockImplementation(() => ({ closed: Promise.resolve({ role: answer }) }));
  const models = { tripPlan: { get: async () => plan }, tripDetail: { get: async () => detail } };
  TestBed.configureTestingModule({
    providers: [
      { provide: BookingService, useValue: { getTripOrders, payOrder } },
      { provide: BookingOrdersService, useValue: { openNextPage: async () => {} } },
      { provide: BookingPeopleService, useValue: { getUserInfo: async () => staff } },
      { provide: CityService, useValue: { cityMap: {} } },
      { provide: ModelsService, useValue: models },
      { provide: Navigation, useValue: {} },
      { provide: Overlays, useValue: { alert } },
    ],
  });
  tickets = TestBed.inject(TripTicketsService);
});

const questions = () =>
  alert.mock.calls.map(([{ title, buttons }]) =>
    [title, ...buttons.map(({ text }: { text: string }) => text)].join(' '),
  );
const isBooked = '该行程已预订 取消 继续预订';
const isUnpaid = '该行程有待支付的订单 取消 继续预订';

it.each<[string, TripOrder[], string[], string[]]>([
  ['for all travellers if nothing is booked', [], ['s1', 's2'], []],
  ['for the traveller without a ticket', [orderOf('1', issued, li)], ['s1'], []],
  ['for nobody without asking, if all have tickets', [orderOf('1', issued, lin, li)], [], [isBooked]],
  ['for nobody if the user can pay for an existing order', [orderOf('1', unpaid, lin, li)], [], [`${isUnpaid} 去支付`]],
  [
    'for nobody if a companion still has to pay for an order',
    [orderOf('1', issued, lin), orderOf('2', unpaid, li)],
    [],
    [isUnpaid],
  ],
  ['for the traveller without an order, if a companion still has to pay', [orderOf('1', unpaid, li)], ['s1'], []],
  [
    'for the traveller without an order, if a companion has a ticket and an unpaid order',
    [orderOf('1', issued, li), orderOf('2', unpaid, li)],
    ['s1'],
    [],
  ],
])('books %s', async (_, booked, travellerIds, asked) => {
  orders = booked;
  const people = await tickets.toBook(detail, plan);
  expect([people?.travellerIds ?? [], questions()]).toEqual([travellerIds, asked]);
  // The check before the user places the order asks the same question.
  alert.mockClear();
  const atLast = await (await tickets.beforeOrder(keys, ['s1', 's2']))();
  expect([atLast?.travellerIds ?? [], questions()]).toEqual([travellerIds, asked]);
});

it('before the user places the order, asks only about orders since the last question', async () => {
  [orders, answer] = [[orderOf('1', issued, lin, li)], 'confirm'];
  const order = async () => (await (await tickets.beforeOrder(keys, ['s1', 's2']))())?.travellerIds;
  expect((await tickets.toBook(detail, plan))?.travellerIds).toEqual(['s1', 's2']);
  expect(await order()).toEqual(['s1', 's2']);
  expect(questions()).toEqual([isBooked]);
  [orders, answer] = [[...orders, orderOf('2', unpaid, lin, li)], 'pay'];
  expect(await order()).toBeUndefined();
  expect(questions()).toEqual([isBooked, `${isUnpaid} 去支付`]);
  expect(payOrder).toHaveBeenCalledExactlyOnceWith(orders[1]);
});

it('leaves out travellers who have left the company', async () => {
  staff = [lin, zhang];
  const onItem = async () => {
    const { travellers, lacking } = tickets.onItem(detail, plan, (await tickets.ofTrip(plan))!);
    return [travellers, lacking].map((people) => people.map(({ name }) => name).join());
  };
  expect(await onItem()).toEqual(['林晓舟', '林晓舟']);
  expect((await tickets.toBook(detail, plan))?.travellerIds).toEqual(['s1']);
  orders = [orderOf('1', issued, li)];
  expect(await onItem()).toEqual(['林晓舟,李娜娜', '林晓舟']);
  orders = [orderOf('1', issued, lin)];
  expect(await onItem()).toEqual(['林晓舟', '']);
  expect(await tickets.companionsOn({ tripPlanId: 'trip' } as AnyTripDetail, lin)).toBe('');
});

it('fails with a message if all travellers have left the company', async () => {
  staff = [lin];
  for (const people of [[li], [li, zhang]]) {
    const names = people.map(({ name }) => name).join('、');
    await expect(tickets.toBook(detail, planFor(people))).rejects.toThrow(`出差人${names}已离开公司`);
  }
});

it('does not search for the tickets of a single traveller before there is an order', async () => {
  plan = planFor([lin]);
  await tickets.toBook(detail, plan);
  expect(getTripOrders).not.toHaveBeenCalled();
  orders = [orderOf('1', unpaid, lin)];
  await tickets.toBook({ ...detail, reserveStatus: EOrderStatus.WAIT_PAYMENT } as AnyTripDetail, plan);
  expect(questions()).toEqual([`${isUnpaid} 去支付`]);
});

it('books for all travellers if the search for tickets is slow, before the waiting tap times out', async () => {
  vi.useFakeTimers();
  getTripOrders.mockReturnValue(new Promise(() => {}));
  const found = vi.fn();
  void tickets.toBook(detail, plan).then(found);
  void tickets.beforeOrder(keys, ['s1', 's2']).then(async (ask) => found(await ask()));
  await vi.advanceTimersByTimeAsync(answerTimeout - 1);
  expect(found.mock.calls).toEqual([[{ travellerIds: ['s1', 's2'] }], [{ travellerIds: ['s1', 's2'] }]]);
  // This call waits for the running search. A second search would occupy a connection that the order needs.
  void tickets.beforeOrder(keys, ['s1', 's2']);
  await vi.advanceTimersByTimeAsync(1);
  expect(getTripOrders).toHaveBeenCalledTimes(2);
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});
