import { topic } from '@shared/event-bus';

/** An invoice was added or deleted. */
export const invoiceAdded = topic('invoice:addInvoice');
// Nothing in the app uses this yet.
/** An invoice was added, or its amount changed. */
export const invoiceMoneyChanged = topic('invoiceMoney:change');
/** The user has applied for a trip, changed a trip or decided on a request, so lists are out of date. */
export const tripsChanged = topic('trips:changed');
