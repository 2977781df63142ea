/*
 * Checks which page `BookingService` opens, on which stack and how, and how it passes on results
 * and host callbacks. Recording stacks take the place of the real navigation and write each call
 * to `steps`. The other services are the real ones from the injector, so a test can end a booking
 * through `BookingExit` or act as the pay package.
 */
import { TestBed } from '@angular/core/testing';
import { type AnyPageHandle, Navigation, type PageStack } from '@app/navigation';
import { ConfigService as PayClientConfig } from '../pay/client/config.service';
import { PayConfigService } from '../pay/pay-config.service';
import { BookingService } from './booking.service';
import { BookingExit } from './core/booking-exit';
import { type BookingSearchParams } from './core/booking-search';
import { type HostCallbacks } from './core/host-callbacks';
import { planeOrderListPage } from './flight/pages';

let steps: unknown[];
let booking: BookingService;

/**
 * Makes a stack without pages that notes its own name, the method, the page's name and the
 * parameters. `popTo` gets a position instead of a page, so its noted page name is undefined.
 */
const recording = (name: string) => {
  const step = (how: string) => async (page: AnyPageHandle, params?: unknown) =>
    steps.push([name, how, page.name, params]);
  return { pages: [], push: step('push'), setRoot: step('setRoot'), popTo: step('popTo') } as unknown as PageStack;
};
/**
 * The two names show whether the service used the caller's stack or fell back to the active one.
 */
const given = recording('given');
const search = { tripId: 't1' } as BookingSearchParams;

beforeEach(() => {
  // The recorders read this variable at each call, so `given` can be shared by all tests.
  steps = [];
  TestBed.configureTestingModule({
    providers: [{ provide: Navigation, useValue: { activeStack: recording('active') } }],
  });
  booking = TestBed.inject(BookingService);
});

// Each row has the expected step and the call that causes it. With a stack, a list is pushed
// unless the last argument is true. Without one, `hotelList` replaces the root of the active
// stack, while `goOrderDetail` pushes onto it.
it.each<[unknown[], () => unknown]>([
  [['given', 'push', 'TrafficListPage', search], () => booking.trafficList(search, given)],
  [['given', 'setRoot', 'TrainListPage', search], () => booking.trainList(search, given, true)],
  [['active', 'setRoot', 'HotelListPage', search], () => booking.hotelList(search)],
  [['active', 'setRoot', 'ReserveTypePage', { type: 'train' }], () => booking.toReserveType(undefined, 'train')],
  [['given', 'push', 'ReserveOrderDetailPage', { orderNo: '1' }], () => booking.planeOrderDetail('1', given)],
  [['given', 'push', 'ReserveTrainOrderDetailPage', { orderNo: '2' }], () => booking.trainOrderDetail('2', given)],
  [
    ['given', 'setRoot', 'ReserveHotelOrderDetailPage', { orderNo: '3' }],
    () => booking.hotelOrderDetail('3', given, true),
  ],
  [
    ['active', 'push', 'TrainOrderListPage', { orderType: 'train', orderNo: '4' }],
    () => booking.goOrderDetail({ orderType: 'train', orderNo: '4' }),
  ],
  [
    ['active', 'push', 'HotelOrderListPage', { orderType: '', orderNo: '' }],
    () => booking.goOrderDetail({ orderType: '', orderNo: '' }),
  ],
])('opens %j', (step, open) => {
  // The call isn't awaited, so the step has to be recorded before it returns.
  open();
  expect(steps).toEqual([step]);
});

it('returns to an order list that is already open after a payment, instead of opening a second one', async () => {
  const { activeStack } = TestBed.inject(Navigation);
  await booking.goOrderDetail({ orderType: 'plane', orderNo: '1' });
  // Changes the very object that the service navigates with, so the second call finds the list
  // open and goes back to it.
  Object.assign(activeStack, { pages: [{ handle: planeOrderListPage }] });
  await booking.goOrderDetail({ orderType: 'plane', orderNo: '1' });
  expect(steps.map((step) => (step as string[])[1])).toEqual(['push', 'popTo']);
});

it('resolves only the latest call, with the first result', async () => {
  // Nobody waits for this result yet. It must not be kept for the next caller, who would then get
  // `home`.
  TestBed.inject(BookingExit).finishFun({ redirectTo: 'home' });
  const former = vi.fn();
  void booking.planeOrderList(given).then(former);
  const latest = booking.trainOrderList(given);
  // Opening an order in between must not take the place of the latest waiting call.
  await booking.goOrderDetail({ orderType: 'plane', orderNo: '1' });

  TestBed.inject(BookingExit).finishFun({ redirectTo: 'reOrder', option: { tripId: 't', detailId: 'd' } });
  // Comes too late: `reOrder` has already settled the promise.
  TestBed.inject(BookingExit).finishFun({ redirectTo: 'home' });
  expect((await latest).redirectTo).toBe('reOrder');
  expect(former).not.toHaveBeenCalled();
});

it('gives the pay package the latest host callbacks, and opens the order list for it', async () => {
  // Configures the service twice. The second round has to replace the callbacks of the first, so
  // `9000` and a `coin` of 9000 are expected below.
  for (const answer of ['6001', '9000']) {
    const [orderPay, other] = [async () => answer, async () => ({ coin: Number(answer) })];
    const host = { orderPay, getNewToken: other, getBaseData: other, getCurrentUserInfo: other };
    await booking.bookingConfig(host as unknown as HostCallbacks);
  }
  expect(await TestBed.inject(PayClientConfig).orderPay({ payType: 'ALIPAY', payStr: '' })).toBe('9000');

  const screens = TestBed.inject(PayConfigService);
  expect(await screens.getCurrentUser()).toEqual({ coin: 9000 });
  const order = { orderType: 'plane', orderNo: '1' } as const;
  // The pay package's request ends up in `BookingService`, which opens the list on the active
  // stack.
  await screens.goOrderDetail(order);
  expect(steps).toEqual([['active', 'push', 'PlaneOrderListPage', order]]);
});
