import { type Injector } from '@angular/core';
import { Navigation, type Resumption, pageNamed } from '@app/navigation';
import { BookingOrdersService } from '../packages/booking-orders.service';
import { BookingService, HostConnection } from '../packages/entry-services';

/** Opens the page that the user wanted to see before the app was reloaded. */
export async function resume({ page, params }: Resumption, injector: Injector): Promise<void> {
  const navigation = injector.get(Navigation);
  if (navigation.activeStack.top?.handle.name === page) return;
  // The page may belong to the booking package, so load the package first.
  await injector.get(HostConnection).ready();
  const handle = pageNamed(page!);
  if (!handle || !(await navigation.openFromOutside(handle, params))) return;
  const orders = injector.get(BookingOrdersService);
  void orders.openNextPage(injector.get(BookingService).nextResult(), navigation.activeStack);
}
