import { topic } from '@shared/event-bus';

/** Orders of an outside supplier have become invoices of the trip detail with this id. */
export const ordersRelated = topic<string>('orders:related');
/** A title was saved or deleted, perhaps after its page had been left. */
export const titlesChanged = topic('invoice-titles:changed');
