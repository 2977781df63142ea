/*
 * Checks that the end of a search in the booking package leads to the right tab: the first one
 * normally, or the personal centre with `isBack`. The search service hands the result on to the
 * orders service, so the test covers both together.
 */
import { TestBed } from '@angular/core/testing';
import { Navigation, type PageStack } from '@app/navigation';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { BookingExit } from '../../booking/core/booking-exit';
import { BookingSearchService } from './booking-search.service';
import { type BookingResult, type BookingSearchParams } from './entry-services';

it.each<[BookingResult, number]>([
  [{ redirectTo: 'home' }, 0],
  [{ redirectTo: 'home', option: { type: 'plane', isBack: true } }, 2],
])('leads from a search that ended with %o to tab %i', async (result, tabIndex) => {
  const [push, setRoot] = [vi.fn(), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: Navigation, useValue: { rootStack: { setRoot } } },
      { provide: MsgboxService, useValue: {} },
    ],
  });
  const search = { tripId: 'p1' } as BookingSearchParams;
  const stack = { push, pages: [] } as unknown as PageStack;
  // Kept without `await`, because it resolves only after the result below has been reported and
  // the next page opened.
  const left = TestBed.inject(BookingSearchService).open('planeList', search, stack);
  // The search must reach the list's page unchanged, and before `open` returns.
  expect(push).toHaveBeenCalledWith(expect.objectContaining({ name: 'PlaneListPage' }), search);
  TestBed.inject(BookingExit).finishFun(result);
  await left;
  expect(setRoot).toHaveBeenCalledWith(expect.objectContaining({ name: 'TabIndexPage' }), { tabIndex });
});
