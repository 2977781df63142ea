import { pendingPage } from '@app/navigation';

/** The order that the pay package dealt with. The number is empty where the user gave up paying. */
export interface PaidOrder {
  orderType: string;
  orderNo: string;
}

/** Only the pay package opens an order list with parameters. */
export type OrderListParams = PaidOrder | void;

export interface OrderDetailParams {
  orderNo: string;
  /** Set where the order is opened from its history. */
  history?: boolean;
}

export const refundChangeTicketPage = pendingPage('RefundChangeTicketPage');
export const contentDeclarePage = pendingPage('ContentDeclarePage');
