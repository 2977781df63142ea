// Nothing in the app uses this yet.
import { formatDate } from '@shared/dates';

export interface TicketReminder {
  /** This field isn't documented, so its name is a guess. */
  orderNo?: string;
  /** "order" for a booking, "change" for a change. */
  orderType: string;
  /** In the app's time zone: "2019-03-05" and "08:00". */
  depDate: string;
  depTime: string;
  arrDate: string;
  arrTime: string;
  airCompany?: string;
  planeMode?: string;
  /** The airline that operates a code-share flight. */
  carrier?: string;
  cnLevel?: string;
  enLevel?: string;
  eat?: boolean;
}

interface UnusedTicket {
  /** Without this number, the user can only look at the ticket. */
  orderNo?: string;
  when: string;
  flight: string;
  cabin: string;
}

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
