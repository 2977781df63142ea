import { topic } from '@shared/event-bus';

/** The id of a trip item that may have new invoices from a supplier's orders. */
export const ordersRelated = topic<string>('orders:related');
export const titlesChanged = topic('invoice-titles:changed');
