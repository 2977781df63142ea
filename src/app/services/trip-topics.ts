import { topic } from '@shared/event-bus';

/** The page of a trip has loaded its plan anew. When that page is left it drops every listener of this topic. */
export const tripDetailChanged = topic('tripDetailChange:changed');
/** An invoice was added or deleted. */
export const invoiceAdded = topic('invoice:addInvoice');
/** The expense page, or the page of a trip, has loaded its plan for the invoices. */
export const invoicesLoaded = topic('invoiveChange:changed');
/** An invoice was added, or its amount changed. */
export const invoiceMoneyChanged = topic('invoiceMoney:change');
/** The list of trips is shown again: anything may have been booked meanwhile. */
export const tripDetailOrderStatusChanged = topic('tripDetailOrderStatus:changed');
/** The page of a trip has worked out its totals anew. */
export const totalPriceChanged = topic('reserveFinishTotalPriceChange:change');
/** The page of a trip is about to be shown, and has been left. */
export const loadingClosed = topic('loading:close');
export const loadingOpened = topic('loading:open');
