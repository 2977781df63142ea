import { TestBed } from '@angular/core/testing';
import { Overlays, PagePlace } from '@app/navigation';
import { BookingExit } from '../../core/booking-exit';
import { EReserveStatus } from '../../core/order.enums';
import { show } from '../../core/testing/show';
import { TicketStatusComponent } from './ticket-status.component';

it('the buttons of the result card leave the booking package: to the first page, or to the list of orders', () => {
  // No page is open in this stack, so `toOrderDetail` finds no list to pop to and has to call
  // `finishFun`.
  const place = { stack: { pages: [] }, index: 3 };
  const card = show(TicketStatusComponent, { ticketInfo: { status: EReserveStatus.ORDER, orderType: 'train' } }, [
    { provide: PagePlace, useValue: place },
    { provide: Overlays, useValue: {} },
  ]);
  const finish = (TestBed.inject(BookingExit).finishFun = vi.fn());
  // Skips the first button; the expected calls follow the order of the others.
  for (const button of card.buttons.slice(1)) button.click();
  expect(finish.mock.calls).toStrictEqual([
    [{ redirectTo: 'home' }],
    [{ redirectTo: 'train-order-list', option: { currentNav: place.stack, currentViewIndex: 3 } }],
  ]);
});
