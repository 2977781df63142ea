import { topic } from '@shared/event-bus';

/** Published when a supplier's orders have become invoices of the trip item with this id. */
export const ordersRelated = topic<string>('orders:related');
/** Published after an invoice title was saved or deleted. */
export const titlesChanged = topic('invoice-titles:changed');
