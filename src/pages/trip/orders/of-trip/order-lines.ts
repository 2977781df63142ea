import { type BookingOrderSummary } from '@app/packages/entry-services';
import { type TripCities } from '@pages/trip/blocks';
import { type BookingKind, bookingKinds } from '@shared/booking-kinds';
import { formatDate } from '@shared/dates';

/** If a city can't be loaded, shows only the origin, because a route without this city would look complete. */
export function routeOf(plan: { deptCity?: string | null; arrivalCity?: string | null }, cities: TripCities = []) {
  const { deptCity, arrivalCity } = plan;
  const known = cities.includes(undefined) ? [] : cities;
  return [deptCity, ...known.map((city) => (deptCity ? `-${city?.name ?? ''}` : arrivalCity))].join('');
}

interface OrderLines {
  /** If the app doesn't know this kind of order, all fields are undefined. */
  kind?: BookingKind;
  icon?: string;
  name?: string;
  state?: string;
  days?: string;
}

/** The texts on an order's card, except the price. */
export function linesOf(order: BookingOrderSummary): OrderLines {
  switch (order.orderCategory) {
    case 'FLIGHT':
      return ticket('plane', [order.departureplace, order.arrivalplace], order);
    case 'TRAIN':
      return ticket('train', [order.departurePlace, order.arrivalPlace], order);
    case 'HOTEL': {
      const days = [order.checkinTime, order.checkoutTime].map((day) => formatDate(day, 'MM-DD')).join('至');
      const { icon } = bookingKinds.hotel;
      return { kind: 'hotel', icon, name: order.placeName, state: order.state, days };
    }
    default:
      order satisfies never;
      return {};
  }
}

type Ticket = Exclude<BookingOrderSummary, { orderCategory: 'HOTEL' }>;

function ticket(kind: BookingKind, ends: string[], { state, departureTime }: Ticket): OrderLines {
  const days = formatDate(departureTime, 'MM-DD');
  return { kind, icon: bookingKinds[kind].icon, name: ends.join('-'), state, days };
}
