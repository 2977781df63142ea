import { pendingPage } from '@app/navigation';

export const addInvoicePage = pendingPage<{ detailId: string }>('AddInvoicePage');
export const makeExpensePage = pendingPage<{ tripId: string }>('MakeExpensePage');
export const invoiceTitlePage = pendingPage('InvoiceTitlePage');
