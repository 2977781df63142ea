import { TestBed } from '@angular/core/testing';
import { Work } from '@shared/work';
import { type CarOrder } from './car-order';
import { ECarOrderStatus as Status } from './car.enums';
import { CarService } from './car.service';
import { OrderStatusEmitterService } from './order-status-emitter.service';

const getOrderDetail = vi.fn();
const orderIn = (orderStatus: Status) => ({ id: '1', orderStatus }) as CarOrder;
const tick = (ms = 3000) => vi.advanceTimersByTimeAsync(ms);
let poll: OrderStatusEmitterService;
let heard: string[];
const hear = (name: string) => (order: CarOrder) => void heard.push(`${name} ${order.orderStatus}`);

beforeEach(() => {
  vi.useFakeTimers();
  getOrderDetail.mockReset();
  heard = [];
  TestBed.configureTestingModule({ providers: [{ provide: CarService, useValue: { getOrderDetail } }] });
  poll = TestBed.inject(OrderStatusEmitterService);
});
afterEach(() => {
  poll.cancelTimer('1');
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it('polls every three seconds for all listeners, calls the position listener first, and continues after failures', async () => {
  const own = orderIn(Status.WAIT_TAKE);
  getOrderDetail.mockResolvedValueOnce(orderIn(0)).mockRejectedValueOnce('offline').mockResolvedValue(orderIn(1));
  poll.on(own, hear('a'), hear('position'));
  poll.on(orderIn(0), hear('b'), hear('second position'));
  await tick(2999);
  expect(getOrderDetail).not.toHaveBeenCalled();
  await tick(9001);
  expect(heard).toEqual(['position 0', 'position 1', 'a 1', 'b 1', 'position 1']);
  expect(own.orderStatus).toBe(Status.WAIT_DRIVER);
});

it.each([-7, -6, -5, -4, -3, -2, -1, 1, 2, 3, 4, 5, 6])(
  'reports the state %i, and stops polling if it is final',
  async (state) => {
    getOrderDetail.mockResolvedValue(orderIn(state));
    poll.on(orderIn(0), hear('status'));
    await tick(9000);
    expect(heard).toEqual([`status ${state}`]);
    expect(getOrderDetail).toHaveBeenCalledTimes([-3, -2, 2, 5, 6].includes(state) ? 1 : 3);
  },
);

it('waits for a slow reply, and ignores it if the poll was stopped, even if a new one has started', async () => {
  let answer!: (order: CarOrder) => void;
  getOrderDetail.mockReturnValueOnce(new Promise((resolve) => (answer = resolve))).mockResolvedValue(orderIn(1));
  poll.on(orderIn(0), hear('old'), hear('old position'));
  await tick(9000);
  expect(getOrderDetail).toHaveBeenCalledTimes(1);

  poll.cancelTimer('1');
  poll.on(orderIn(0), hear('new'), hear('new position'));
  answer(orderIn(Status.CANCEL));
  await tick();
  expect(heard).toEqual(['new position 1', 'new 1']);
});

it('continues polling after a request without a reply', async () => {
  getOrderDetail.mockReturnValueOnce(new Promise(() => {})).mockResolvedValue(orderIn(1));
  poll.on(orderIn(0), hear('status'));
  await tick(15_000);
  expect(heard).toEqual(['status 1']);
});

it('asks at once when the user returns, and ignores the reply to an older request', async () => {
  // Some web views report this even while the user sees the app.
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  let answer!: (order: CarOrder) => void;
  getOrderDetail.mockReturnValueOnce(new Promise((resolve) => (answer = resolve))).mockResolvedValue(orderIn(1));
  poll.on(orderIn(0), hear('status'), hear('position'));
  await tick();
  document.dispatchEvent(new Event('visibilitychange'));
  await tick(0);
  answer(orderIn(0));
  await tick(0);
  expect(heard).toEqual(['position 1', 'status 1']);
  await tick();
  expect(heard).toEqual(['position 1', 'status 1', 'position 1']);
});

it('calls the listeners of each page until it closes, and stops polling after the last one', async () => {
  const [first, second] = [{ isGone: false }, { isGone: false }];
  const whoActs = () => void heard.push(Work.current?.place === second ? 'second' : 'first');
  for (const page of [first, second]) new Work(page).run(() => poll.on(orderIn(0), whoActs));
  getOrderDetail.mockResolvedValueOnce(orderIn(1)).mockResolvedValue(orderIn(3));
  await tick();
  first.isGone = true;
  await tick();
  expect(heard).toEqual(['first', 'second', 'second']);
  second.isGone = true;
  await tick(9000);
  expect(getOrderDetail).toHaveBeenCalledTimes(2);
  expect(new Work(second).run(() => poll.on(orderIn(0), whoActs))).toBe(false);
});
