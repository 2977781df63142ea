/*
 * Renders one opened flight with two offers and checks that an offer without a fare can't be
 * reserved.
 */
import { Overlays, PageStack } from '@app/navigation';
import { show } from '../../core/testing/show';
import { formatPlaneCabin, formatPlaneList } from '../service/plane-formats';
import { cabin, flight } from '../testing/sample-replies';
import { PlaneReserveService } from '../service/plane-reserve.service';
import { PlaneListItemComponent } from './plane-list-item.component';

it('disables the button for seats without a price', () => {
  // The second cabin has a fuel fee but no `TICKET` fee, so its `ticketPrice` is empty although
  // its total is 50.
  const cabins = formatPlaneCabin([{ cabins: [cabin({ TICKET: 530 }), cabin({ FUEL: 50 })] }], []);
  const planeItem = { ...formatPlaneList([flight()])[0], cabins, toggle: true };
  // Empty objects are enough, because the test taps nothing and so calls no service.
  const providers = [Overlays, PageStack, PlaneReserveService].map((provide) => ({ provide, useValue: {} }));
  const row = show(PlaneListItemComponent, { planeItem, searchObj: { arriveCity: {} } }, providers);
  // The first button does not belong to an offer.
  const [, ...offers] = row.buttons;
  expect(offers.map(({ disabled }) => disabled)).toEqual([false, true]);
  expect(row.text()).toMatch(/¥530\/人.+暂无报价/);
});
