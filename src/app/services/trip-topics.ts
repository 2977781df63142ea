import { topic } from '@shared/event-bus';

/** The page of a trip has loaded its plan anew. When that page is left it drops every listener of this topic. */
export const tripDetailChanged = topic('tripDetailChange:changed');
/** An invoice was added or deleted. */
export const invoiceAdded = topic('invoice:addInvoice');
/** The expense page has loaded the invoices of its plan. */
export const invoicesLoaded = topic('invoiveChange:changed');
/** An invoice was added, or its amount changed. */
export const invoiceMoneyChanged = topic('invoiceMoney:change');
/** The list of trips is shown again: anything may have been booked meanwhile. */
export const tripDetailOrderStatusChanged = topic('tripDetailOrderStatus:changed');
