/*
 * Follows what happens after a user leaves the booking package, using page stacks that only write
 * down their calls. `leave` opens an order list, ends the visit through `BookingExit` and returns
 * the steps that follow. All stacks write to the one `events` array, so the order of steps across
 * different stacks can be checked, too.
 */
import { TestBed } from '@angular/core/testing';
import { type AnyPageHandle, Navigation, type PageStack } from '@app/navigation';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { BookingExit } from '../../booking/core/booking-exit';
import { BookingOrdersService } from './booking-orders.service';
import { type BookingResult } from './entry-services';

/** The calls to the page stacks, in order. */
let events: unknown[];
const log = vi.fn();

/**
 * `pages` stays empty, so the personal centre is never found below the order. A result with
 * `isBack` therefore sets a new root page with tab 2 instead of leaving the stack as it is.
 */
const recording = (name: string) =>
  ({
    pages: [],
    // The comma expression records the call and then gives `true` as the result.
    push: async ({ name: page }: AnyPageHandle, params?: unknown) => (events.push([name, 'push', page, params]), true),
    setRoot: async ({ name: page }: AnyPageHandle, params?: unknown) => (
      events.push([name, 'setRoot', page, params]),
      true
    ),
    remove: async (...range: number[]) => (events.push([name, 'remove', ...range]), true),
  }) as unknown as PageStack;

const tab = recording('tab');

beforeEach(() => {
  events = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: Navigation, useValue: { rootStack: recording('root') } },
      { provide: MsgboxService, useValue: { log } },
    ],
  });
});

/** Opens the list of flight orders, and leaves it with this result. Returns what has happened after that. */
async function leave(result: BookingResult): Promise<unknown[]> {
  // This can't be awaited, because the promise settles only after `finishFun` has reported a
  // result.
  void TestBed.inject(BookingOrdersService).open('planeOrderList', tab);
  // `splice(0)` returns the events so far and empties the array, so that the opening of the list
  // isn't among the steps returned later. The list's page must be pushed before `open` returns.
  expect(events.splice(0)).toEqual([['tab', 'push', 'PlaneOrderListPage', undefined]]);
  TestBed.inject(BookingExit).finishFun(result);
  await vi.waitFor(() => expect(events.length).toBeGreaterThan(0));
  // One more turn for a step that follows the first event, such as the push after a removal.
  await Promise.resolve();
  return events.splice(0);
}

it.each<[string, BookingResult, unknown[]]>([
  ['home', { redirectTo: 'home' }, ['root', 'setRoot', 'TabIndexPage', { tabIndex: 0 }]],
  [
    'back to the personal centre',
    { redirectTo: 'home', option: { type: 'train', isBack: true } },
    ['root', 'setRoot', 'TabIndexPage', { tabIndex: 2 }],
  ],
  [
    'to the trip, to book again for it',
    { redirectTo: 'reOrder', option: { tripId: 't1', detailId: 'd1' } },
    ['tab', 'push', 'TripListDetailPage', { tripId: 't1', isTripPlanList: 1 }],
  ],
])('leads from the order lists %s', async (_, result, step) => {
  expect(await leave(result)).toEqual([step]);
});

it('replaces an order with a new booking, and later opens the page that follows', async () => {
  const option = { type: 'hotel', currentNav: recording('inner'), currentViewIndex: 2 } as const;
  // The pages from index 1 on are closed first, two of them here, and the first page of the tab
  // stays. The new booking then opens on the tab's stack, not on the inner one.
  expect(await leave({ redirectTo: 'reserveHome', option })).toEqual([
    ['inner', 'remove', 1, 2],
    ['tab', 'push', 'ReserveTypePage', { type: 'hotel' }],
  ]);

  // The new booking is a visit of its own, so a second result must be handled as well.
  TestBed.inject(BookingExit).finishFun({ redirectTo: 'home' });
  await vi.waitFor(() => expect(events).toEqual([['root', 'setRoot', 'TabIndexPage', { tabIndex: 0 }]]));
});

it('replaces the pages above the tab with the list of orders', async () => {
  const option = { currentNav: recording('inner'), currentViewIndex: 2 };
  // The new list is pushed before the old pages are removed from below it.
  expect(await leave({ redirectTo: 'hotel-order-list', option })).toEqual([
    ['inner', 'push', 'HotelOrderListPage', undefined],
    ['inner', 'remove', 1, 2],
  ]);
});

it('still opens the next page after the user has returned from the trip to the order', async () => {
  // The order's page is still open under the trip. Its buttons report to `BookingExit` again,
  // which works only if somebody waits for the next result.
  await leave({ redirectTo: 'reOrder', option: { tripId: 't1', detailId: 'd1' } });

  TestBed.inject(BookingExit).finishFun({ redirectTo: 'home' });
  await vi.waitFor(() => expect(events).toEqual([['root', 'setRoot', 'TabIndexPage', { tabIndex: 0 }]]));
});

it('shows a message instead of an order whose kind the app does not know', async () => {
  await TestBed.inject(BookingOrdersService).openOrder(undefined, '1', tab);
  expect(log).toHaveBeenCalledOnce();
  expect(events).toEqual([]);
});
