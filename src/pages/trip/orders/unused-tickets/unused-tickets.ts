// Nothing in the app uses this yet.
import { formatDate } from '@shared/dates';

export interface TicketReminder {
  /** Assumed: what is known of the service doesn't say in which field the number comes. */
  orderNo?: string;
  /** "order", or "change". */
  orderType: string;
  /** On the app's clock: "2019-03-05" and "08:00". */
  depDate: string;
  depTime: string;
  arrDate: string;
  arrTime: string;
  airCompany?: string;
  planeMode?: string;
  /** Who operates a shared flight. */
  carrier?: string;
  cnLevel?: string;
  enLevel?: string;
  eat?: boolean;
}

interface UnusedTicket {
  /** Without it a ticket can only be shown. */
  orderNo?: string;
  when: string;
  flight: string;
  cabin: string;
}

/** The rows of the page: tickets as they were booked, not their changes. */
export function unusedTicketsOf(reminders: readonly TicketReminder[]): UnusedTicket[] {
  return reminders.filter(({ orderType }) => orderType === 'order').map(ticketOf);
}

function ticketOf(ticket: TicketReminder): UnusedTicket {
  const { airCompany, planeMode, carrier, cnLevel, enLevel, eat } = ticket;
  const departure = formatDate(`${ticket.depDate} ${ticket.depTime}`, 'MM月DD日\u00a0HH:mm');
  const arrival = formatDate(`${ticket.arrDate} ${ticket.arrTime}`, 'HH:mm');
  return {
    orderNo: ticket.orderNo,
    when: `${departure}至${arrival}`,
    flight: [airCompany, planeMode && `|${planeMode}`, carrier && '|共享'].filter(Boolean).join(''),
    cabin: [cnLevel && `${cnLevel}/`, enLevel, eat && '|有餐食'].filter(Boolean).join(''),
  };
}
