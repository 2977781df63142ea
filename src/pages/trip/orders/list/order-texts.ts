// Only the workshop uses this.
import { formatDate } from '@shared/dates';
import { type HostOrder } from './my-orders.service';

interface OrderTexts {
  kind?: { name: string; icon: string };
  place?: string;
  /** When, and with what. */
  facts?: string;
}

export function textsOf(order: HostOrder): OrderTexts {
  const route = `${order.deptCity?.name ?? ''}-${order.arrivalCity?.name ?? ''}`;
  // The server writes the local time, and marks it as UTC.
  const departure = `出发时间 ${formatDate(order.departTime?.replace('Z', ''), 'MM月DD日 HH:mm')}`;
  switch (order.type) {
    case 'flight':
      return { kind: { name: '飞机', icon: 'plane' }, place: route, facts: `${departure} 航班${order.flightNo ?? ''}` };
    case 'train':
      return { kind: { name: '火车', icon: 'train' }, place: route, facts: `${departure} ${order.trainNo ?? ''}` };
    case 'hotel': {
      const { checkInDate, checkOutDate } = order.detailInfo ?? {};
      const stay = `入住 ${formatDate(checkInDate, 'MM月DD日')} 离店 ${formatDate(checkOutDate, 'MM月DD日')}`;
      return {
        kind: { name: '酒店', icon: 'hotle' },
        place: order.city,
        facts: `${stay} ${substr(order.hotelName ?? '')}`,
      };
    }
    default:
      return {};
  }
}

const substr = (name: string) => (name.length > 5 ? `${name.slice(0, 5)}...` : name);
