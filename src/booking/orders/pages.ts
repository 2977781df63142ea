import { page } from '@app/navigation';
import type { PaidOrder } from '../../pay/pay-order';
import type { TicketRequest } from './refund-change/request';
import type { TicketInfo } from './ticket-status/ticket-info';

export type { TicketInfo, TicketRequest };

/** Only the pay pages open an order list with parameters: the order that was paid. */
export type OrderListParams = PaidOrder | void;

export interface OrderDetailParams {
  orderNo: string;
  /** Whether the order is opened from its history. */
  history?: boolean;
}

export const refundChangeTicketPage = page<TicketRequest>('RefundChangeTicketPage', () =>
  import('./refund-change/refund-change-ticket.page').then((m) => m.RefundChangeTicketPage),
);

/** A text from `notice-texts.ts`. For `num` 3 and 9, the text is `refundChangeInfo`. */
export const contentDeclarePage = page<{ num: number; refundChangeInfo?: string | null }>('ContentDeclarePage', () =>
  import('./notices/content-declare.page').then((m) => m.ContentDeclarePage),
);

/** Not a page, but a component that `PagesMapService` has to find by its key. */
export const ticketStatusPage = page('TicketStatusComponent', () =>
  import('./ticket-status/ticket-status.component').then((m) => m.TicketStatusComponent),
);
