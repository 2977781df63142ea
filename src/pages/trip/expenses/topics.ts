import { topic } from '@shared/event-bus';

/** Orders of an outside supplier have become invoices of the trip detail with this id. */
export const ordersRelated = topic<string>('orders:related');
