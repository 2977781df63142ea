import { page } from '@app/navigation';
import type { PaidOrder } from '../../pay/pay-order';
import type { TicketRequest } from './refund-change/request';
import type { TicketInfo } from './ticket-status/ticket-info';

export type { TicketInfo, TicketRequest };

/** Only the pay package opens an order list with parameters. */
export type OrderListParams = PaidOrder | void;

export interface OrderDetailParams {
  orderNo: string;
  /** Set where the order is opened from its history. */
  history?: boolean;
}

export const refundChangeTicketPage = page<TicketRequest>('RefundChangeTicketPage', () =>
  import('./refund-change/refund-change-ticket.page').then((m) => m.RefundChangeTicketPage),
);

/** A modal. `notice-texts.ts` has the numbers; 3 and 9 show the rules that are handed in. */
export const contentDeclarePage = page<{ num: number; refundChangeInfo?: string | null }>('ContentDeclarePage', () =>
  import('./notices/content-declare.page').then((m) => m.ContentDeclarePage),
);

/** The card of a success page. The package knows it under a key of its own, like a page. */
export const ticketStatusPage = page('TicketStatusComponent', () =>
  import('./ticket-status/ticket-status.component').then((m) => m.TicketStatusComponent),
);
