import { TestBed } from '@angular/core/testing';
import { Navigation, type PageStack } from '@app/navigation';
import { BookingExit } from '../../booking/core/booking-exit';
import { BookingSearchService } from './booking-search.service';
import { type BookingResult, type BookingSearchParams } from './entry-services';

it.each<[BookingResult['redirectTo'], number]>([
  ['home', 0],
  ['plane-order-list', 2],
  ['reOrder', 2],
])('leads from a search that ended in "%s" to tab %i', async (redirectTo, tabIndex) => {
  const [push, setRoot] = [vi.fn(), vi.fn()];
  TestBed.configureTestingModule({ providers: [{ provide: Navigation, useValue: { rootStack: { setRoot } } }] });
  const search = { tripId: 'p1' } as BookingSearchParams;
  const left = TestBed.inject(BookingSearchService).open('planeList', search, { push } as unknown as PageStack);
  expect(push).toHaveBeenCalledWith(expect.objectContaining({ name: 'PlaneListPage' }), search);
  TestBed.inject(BookingExit).finishFun({ redirectTo } as BookingResult);
  await left;
  expect(setRoot).toHaveBeenCalledWith(expect.objectContaining({ name: 'TabIndexPage' }), { tabIndex });
});
