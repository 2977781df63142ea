// Nothing in the app uses this yet.
import { bookingKinds } from '@shared/booking-kinds';
import { formatDate } from '@shared/dates';
import { type HostOrder, kindOf } from './my-orders.service';

interface OrderTexts {
  kind?: { name: string; icon: string };
  place?: string;
  /** The dates, and the flight, train or hotel. */
  facts?: string;
}

export function textsOf(order: HostOrder): OrderTexts {
  const route = `${order.deptCity?.name ?? ''}-${order.arrivalCity?.name ?? ''}`;
  // The "Z" marks this time as UTC, but it is already the time to show.
  const departure = `出发时间 ${formatDate(order.departTime?.replace('Z', ''), 'MM月DD日 HH:mm')}`;
  const kind = kindOf(order);
  switch (kind) {
    case 'plane':
      return { kind: bookingKinds[kind], place: route, facts: `${departure} 航班${order.flightNo ?? ''}` };
    case 'train':
      return { kind: bookingKinds[kind], place: route, facts: `${departure} ${order.trainNo ?? ''}` };
    case 'hotel': {
      const { checkInDate, checkOutDate } = order.detailInfo ?? {};
      const stay = `入住 ${formatDate(checkInDate, 'MM月DD日')} 离店 ${formatDate(checkOutDate, 'MM月DD日')}`;
      return {
        kind: bookingKinds[kind],
        place: order.city,
        facts: `${stay} ${substr(order.hotelName ?? '')}`,
      };
    }
    case undefined:
      return {};
  }
}

const substr = (name: string) => (name.length > 5 ? `${name.slice(0, 5)}...` : name);
